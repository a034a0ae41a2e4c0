namespace Quorvex.Game;

/// <summary>Colours a unit with a texture in place of a material.</summary>
public sealed class KSTeamTexture : TeamLook
{
    [Slot] private string m_ShaderTexName = "_MainTex";
    [Slot(Optional = true)] private Texture? m_TeamBlueTex, m_TeamRedTex, m_TeamBluePhantomTex, m_TeamRedPhantomTex;

    public override void Wear()
    {
        var texture = Choose(m_TeamBlueTex, m_TeamRedTex, m_TeamBluePhantomTex, m_TeamRedPhantomTex);
        if (texture is null) return;
        foreach (var material in m_Renderer.Materials)
            material.SetTexture(m_ShaderTexName, texture);
    }
}
