namespace Quorvex.Game;

/// <summary>Takes the colours out of the picture on its node while it is off.</summary>
public sealed class UIChroma : Component, IMaterialModifier
{
    [Slot] private bool m_Chroma = true;

    public bool chroma { get => m_Chroma; set => m_Chroma = value; }

    public Material? GetModifiedMaterial(Material? baseMaterial) => m_Chroma ? baseMaterial : CardFace.Grey;
}
