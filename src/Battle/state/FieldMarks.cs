namespace Quorvex.Battle;

/// <summary>A field only for the view: no rule reads it, so the hash leaves it out.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
internal sealed class ViewAttribute : Attribute;

/// <summary>
/// A field that is fixed by the set-up of its object, or can be made again from the others at any moment, so the hash leaves it
/// out.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
internal sealed class CacheAttribute : Attribute;
