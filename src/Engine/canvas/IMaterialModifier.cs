namespace Quorvex;

/// <summary>A component that replaces the material of the pictures on its node.</summary>
public interface IMaterialModifier
{
    Material? GetModifiedMaterial(Material? baseMaterial);
}
