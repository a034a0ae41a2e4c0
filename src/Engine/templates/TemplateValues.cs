namespace Quorvex;

/// <summary>Turns the text of a setting into the value that a field wants.</summary>
/// <param name="find">Gives an asset by bundle (null for the common set), name and type; null when there is none.</param>
internal sealed class TemplateValues(Func<string?, string, Type, object?> find)
{
    /// <param name="at">Where the text stands: ids count there. Null in data.</param>
    public object Read(Type type, string text, int scope, MadeNode? at)
    {
        if (FieldPath.ItemType(type) is { } item)
        {
            System.Collections.IList? list = null;
            foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                list = FieldPath.Append(type, list, Read(item, word, scope, at));
            return list ?? FieldPath.EmptyList(type);
        }
        if (ValueText.TryRead(type, text, out var value))
            return value!;
        if (ValueText.Knows(type))
            throw new TemplateMistake($"\"{text}\" does not fit; it must be {ValueText.Describe(type)}");
        if (text.StartsWith('#'))
            return Named(text[1..], scope, at).As(type);
        return Asset(type, text);
    }

    public static Target Named(string id, int scope, MadeNode? at) =>
        at is not null && at.Ids.TryGetValue((scope, id), out var target) ? target : throw new TemplateMistake($"nothing here has the id {id}");

    private object Asset(Type type, string text)
    {
        var colon = text.IndexOf(':');
        if (colon < 0 && type != typeof(Sprite))
            throw new TemplateMistake($"\"{text}\" does not fit; {type.Name} is written \"#id\" or \"bundle:asset\"");
        var asset = find(colon < 0 ? null : text[..colon], text[(colon + 1)..], type);
        return type.IsInstanceOfType(asset) ? asset! : throw new TemplateMistake($"there is no {type.Name} \"{text}\"");
    }
}
