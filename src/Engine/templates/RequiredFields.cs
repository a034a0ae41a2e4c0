/*
 * Goes through a finished tree of nodes after its fields were filled, and looks at the members of
 * each component that a template may fill. Missing required references and empty list places are
 * reported, while null texts and lists are replaced by empty ones. Records are followed inwards,
 * and the path grows on the way, as in "Shop.m_Tabs[1].m_Icon".
 */
using System.Collections;

namespace Quorvex;

/// <summary>Finds fields and list places that a template should have filled, and puts empty lists and texts where there is nothing.</summary>
internal static class RequiredFields
{
    public static void Check(MadeNode made, MistakeReport report)
    {
        foreach (var (component, source) in made.Components)
            Check(component, component.GetType().Name, source.Place, report);
        foreach (var child in made.Children)
            Check(child, report);
        foreach (var (_, root) in made.Templates)
            Check(root, report);
    }

    /// <summary>
    /// Records must form a tree, since the recursion does not remember where it has been.
    /// </summary>
    public static void Check(object target, string path, SourceLine place, MistakeReport report)
    {
        foreach (var member in Member.Of(target.GetType()))
        {
            // Signals are not for filling, and what lies inside a struct is not looked into.
            if (Member.IsSignal(member.Type) || member.Type.IsValueType)
                continue;
            var value = member.Get(target);
            var name = $"{path}.{member.Name}";
            // The order matters: a required reference is reported before the other cases, and a
            // null that fits none of them is left as it is.
            if (value is null && member.IsRequired)
                report(place, $"{name} is not filled");
            else if (value is null && member.Type == typeof(string))
                member.Set(target, "");
            else if (FieldPath.ItemType(member.Type) is { } item)
                CheckItems(target, member, value as IList, item, name, place, report);
            else if (value is not null && Member.IsRecord(member.Type))
                Check(value, name, place, report);
        }
    }

    private static void CheckItems(object target, Member member, IList? list, Type item, string name, SourceLine place, MistakeReport report)
    {
        if (list is null)
            member.Set(target, FieldPath.EmptyList(member.Type));
        // After an empty list was put in, the local is still null; the comparison is then false
        // and the loop does not run.
        for (var i = 0; i < list?.Count; i++)
        {
            // A null text in a list is reported, not replaced as it would be in a field.
            if (list[i] is not { } entry)
                report(place, $"{name}[{i}] is not filled");
            else if (Member.IsRecord(item))
                Check(entry, $"{name}[{i}]", place, report);
        }
    }
}
