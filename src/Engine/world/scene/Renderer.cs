using System.Numerics;

namespace Quorvex;

/// <summary>All that is drawn in the world with materials.</summary>
public abstract class Renderer : Component
{
    private Material[] materials = [];
    private bool areOwn;

    /// <summary>The box around it in the world.</summary>
    public virtual (Vector3 Min, Vector3 Max) Bounds => (Node.WorldPosition, Node.WorldPosition);

    /// <summary>Changing one of them changes all that use it.</summary>
    public Material[] SharedMaterials
    {
        get => materials;
        set
        {
            (materials, areOwn) = (value, false);
            OnDressed();
        }
    }

    /// <summary>Copies of its own, made at first use.</summary>
    public Material[] Materials
    {
        get
        {
            if (!areOwn)
                (materials, areOwn) = (Array.ConvertAll(materials, material => material.Copy()), true);
            return materials;
        }
    }

    /// <summary>Draws all below a node earlier or later, as <see cref="Material.RenderQueue"/> tells.</summary>
    public static void SetQueue(Node root, int queue)
    {
        foreach (var renderer in root.GetAllBelow<Renderer>(inactive: true))
            foreach (var material in renderer.Materials)
                material.RenderQueue = queue;
    }

    /// <summary>It has other materials now.</summary>
    private protected virtual void OnDressed() { }
}
