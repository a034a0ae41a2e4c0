namespace Quorvex.Game;

/// <summary>Gives all materials of renderers another shader. For figures that is a look: frozen, phantom.</summary>
public sealed class KSPlayChangeShaderEffectAgent : KSChangeLookAgent
{
    [Slot] private string m_ChangeShader = "";

    private protected override void Push(Renderer renderer)
    {
        if (m_ChangeShader.Length == 0) return;
        var worn = renderer.Node.Get<KSMatShaderList>() ?? renderer.Node.Add<KSMatShaderList>();
        foreach (var material in renderer.Materials)
        {
            if (!worn.m_MatDict.TryGetValue(material, out var shaders))
                worn.m_MatDict.Add(material, shaders = new(material.Shader, shader => material.Shader = shader));
            shaders.Push(m_ChangeShader);
        }
    }

    private protected override void Pop(Renderer renderer)
    {
        foreach (var shaders in renderer.Node.Get<KSMatShaderList>()?.m_MatDict.Values ?? (IEnumerable<LookStack<string>>)[])
            shaders.Pop(m_ChangeShader);
    }

    public sealed class KSMatShaderList : Component
    {
        internal Dictionary<Material, LookStack<string>> m_MatDict { get; } = [];
    }
}
