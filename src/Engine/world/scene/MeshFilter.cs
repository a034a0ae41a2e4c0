namespace Quorvex;

/// <summary>Holds the mesh that the renderer beside it draws.</summary>
public sealed class MeshFilter : Component
{
    /// <summary>Changing it changes all that use it.</summary>
    public Mesh? Mesh { get; set; }
}
