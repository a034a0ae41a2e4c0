namespace Quorvex.Game;

/// <summary>Puts another texture into a renderer's material.</summary>
public sealed class KSPlayChangeTextureEffectAgent : KSChangeLookAgent
{
    [Slot] private string m_ShaderTexName = "_MainTex";
    [Slot(Optional = true)] private Texture? m_ChangeTexture;

    private protected override void Push(Renderer renderer)
    {
        if (m_ChangeTexture is null || renderer.Materials is not [var material, ..] || material.GetTexture(m_ShaderTexName) is not { } now) return;
        var worn = renderer.Node.Get<KSRenderTex>() ?? renderer.Node.Add<KSRenderTex>();
        worn.m_TexList ??= new(now, texture => material.SetTexture(m_ShaderTexName, texture));
        worn.m_TexList.Push(m_ChangeTexture);
    }

    private protected override void Pop(Renderer renderer)
    {
        if (m_ChangeTexture is not null) renderer.Node.Get<KSRenderTex>()?.m_TexList?.Pop(m_ChangeTexture);
    }

    public sealed class KSRenderTex : Component
    {
        internal LookStack<Texture>? m_TexList;
    }
}
