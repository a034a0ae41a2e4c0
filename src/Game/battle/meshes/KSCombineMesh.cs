/*
 * Groups the enabled renderers below the node by material, builds one mesh for each group, and
 * then removes the sources. CombieMesh switches the source renderers off and remembers their
 * filters in merged; DestroyUnnecessaryMesh works through that list, so it must run second.
 */
namespace Quorvex.Game;

/// <summary>
/// Merges the still scenery below its node into one mesh for each material: fewer things to draw. What moves, or lies on
/// an excluded layer, stays by itself.
/// </summary>
public sealed class KSCombineMesh : Component
{
    private const string Static = "Static", Combined = "Combined mesh";

    [Slot] private bool m_IsStartBuild = true, m_IsDestroyUnnecessaryMesh = true;
    [Slot] private int[] m_IsNotCombieLayer = [];

    private readonly List<MeshFilter> merged = [];

    public void CombieMesh()
    {
        // Parts go from their own space to the world and from there into this node's space, in
        // which the combined mesh is drawn.
        var toRoot = Node.FromWorld;
        var groups = new Dictionary<Material, List<KSMeshCombineUtility.MeshInstance>>();
        foreach (var filter in Node.GetAllBelow<MeshFilter>())
        {
            if (filter.Mesh is not { } mesh || filter.Node.Get<MeshRenderer>() is not { Enabled: true } renderer || !IsCombieMesh(filter.Node)) continue;
            for (var i = 0; i < renderer.SharedMaterials.Length; i++)
            {
                if (!groups.TryGetValue(renderer.SharedMaterials[i], out var parts)) groups.Add(renderer.SharedMaterials[i], parts = []);
                // A renderer may have more materials than its mesh has submeshes; the surplus
                // reuses the last one. Three materials on two submeshes take 0, 1 and 1.
                parts.Add(new(mesh, Math.Min(i, mesh.SubMeshCount - 1), filter.Node.ToWorld * toRoot));
            }
            renderer.Enabled = false;
            merged.Add(filter);
        }
        foreach (var (material, parts) in groups)
        {
            var place = groups.Count == 1 ? Node : Made();
            var (filter, renderer) = (place.Get<MeshFilter>() ?? place.Add<MeshFilter>(), place.Get<MeshRenderer>() ?? place.Add<MeshRenderer>());
            filter.Mesh = KSMeshCombineUtility.Combine(parts);
            (renderer.SharedMaterials, renderer.Enabled) = ([material], true);
            // If this node's own mesh was among the sources, its filter now holds the result and
            // must not be removed with them.
            merged.Remove(filter);
        }
    }

    /// <summary>Removes what was merged. Of a branch under "Static" nothing is left.</summary>
    public void DestroyUnnecessaryMesh()
    {
        foreach (var filter in merged)
        {
            // Destroying a branch for an earlier filter may have taken this one along.
            if (filter.IsDestroyed) continue;
            var branch = filter.Node;
            while (branch.Parent is { } parent && parent.Name != Static)
                branch = parent;
            // The climb ends either just below a "Static" node or at the root, which has no
            // parent. At the root, or where something in the branch is still drawn, only the
            // filter and its renderer go.
            if (branch.Parent is not null && !branch.GetAllBelow<MeshRenderer>().Exists(static renderer => renderer.Enabled))
            {
                branch.Destroy();
                continue;
            }
            filter.Node.Get<MeshRenderer>()?.Remove();
            filter.Remove();
        }
        merged.Clear();
    }

    /// <summary>Whether nothing on the way up to the root forbids it.</summary>
    public bool IsCombieMesh(Node? transform)
    {
        if (transform is null) return false;
        // The climb includes this component's own node, so an excluded layer on a parent keeps out
        // what lies below it.
        for (var node = transform; node is not null; node = node == Node ? null : node.Parent)
            if (m_IsNotCombieLayer.Length > 0 && (m_IsNotCombieLayer.Contains(node.Layer) || node.Get<ClipPlayer>() is { Clips.Count: > 0 }))
                return false;
        return true;
    }

    protected override void OnStart()
    {
        if (m_IsStartBuild) CombieMesh();
        if (m_IsDestroyUnnecessaryMesh) DestroyUnnecessaryMesh();
    }

    private Node Made()
    {
        var made = new Node(Combined);
        made.SetParent(Node);
        return made;
    }
}
