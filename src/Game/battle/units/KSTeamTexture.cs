namespace Quorvex.Game;

/// <summary>Colours a unit by its side with a texture in place of a material.</summary>
public sealed class KSTeamTexture : Component
{
    [Slot] private UnitView m_AI = null!;
    [Slot] private Renderer m_Renderer = null!;
    [Slot] private string m_ShaderTexName = "_MainTex";
    [Slot(Optional = true)] private Texture? m_TeamBlueTex;
    [Slot(Optional = true)] private Texture? m_TeamRedTex;
    [Slot(Optional = true)] private Texture? m_TeamBluePhantomTex;
    [Slot(Optional = true)] private Texture? m_TeamRedPhantomTex;

    protected override void OnStart()
    {
        var texture = TeamColours.Choose(m_AI, m_TeamBlueTex, m_TeamRedTex, m_TeamBluePhantomTex, m_TeamRedPhantomTex);
        if (texture is null) return;
        foreach (var material in m_Renderer.Materials)
            material.SetTexture(m_ShaderTexName, texture);
    }
}
