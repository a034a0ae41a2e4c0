namespace Quorvex;

/// <summary>Marks a field that a template fills and that copies take over. A reference must be filled unless it is optional.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SlotAttribute : Attribute
{
    public bool Optional { get; init; }
}
