namespace Quorvex.Game;

/// <summary>Gives renderers other materials.</summary>
public sealed class KSPlayChangeMaterialEffectAgent : KSChangeLookAgent
{
    [Slot] private Material[] m_ChangeMat = [];

    private protected override void Push(Renderer renderer)
    {
        if (m_ChangeMat.Length == 0) return;
        var worn = renderer.Node.Get<KSRenderMats>() ?? renderer.Node.Add<KSRenderMats>();
        worn.m_MatList ??= new(renderer.SharedMaterials, materials => renderer.SharedMaterials = materials);
        worn.m_MatList.Push(m_ChangeMat);
    }

    private protected override void Pop(Renderer renderer) => renderer.Node.Get<KSRenderMats>()?.m_MatList?.Pop(m_ChangeMat);

    public sealed class KSRenderMats : Component
    {
        internal LookStack<Material[]>? m_MatList;
    }
}
