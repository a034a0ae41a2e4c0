/*
 * Makes random values for the fields of a protocol row, so that the tests need no list of
 * examples. For asks Make for one value per type argument of the row's handler. Make knows the
 * simple and the special types itself and goes down into arrays, lists, maps and plain objects by
 * calling itself. Values depend only on the given Random, so the same seed repeats them. Record
 * views and syncs need the schemas to be loaded in CoreObjectProxyManager beforehand.
 */
using System.Collections;
using System.Reflection;

namespace Battle.Tests;

/// <summary>Makes a value of any type that stands in the protocol's rows.</summary>
internal sealed class WireValues(Random random)
{
    private const string Letters = "aZ 9:{}\"éß中𝄞";

    public object[] For(Operation operation) => [.. operation.Handler.GetGenericArguments().Select(Make)];

    /// <summary>
    /// The order of the checks matters: bool and double are primitive too and must be caught before
    /// the general case, and types that Activator cannot create usefully must return before it is
    /// reached.
    /// </summary>
    private object Make(Type type)
    {
        if (type == typeof(string)) return string.Concat(Enumerable.Range(0, random.Next(12)).Select(_ => Letters[random.Next(9)]));
        if (type == typeof(bool)) return random.Next(2) == 1;
        if (type == typeof(double)) return random.NextDouble();
        // Draws from the defined values only, since an enum's numbers may have gaps.
        if (type.IsEnum) return Enum.GetValues(type).GetValue(random.Next(Enum.GetValues(type).Length))!;
        // Levels have no others.
        if (type.IsPrimitive) return Convert.ChangeType(random.Next(1, 101), type);
        // The number is drawn from the whole range of Next, unlike the small ones of plain fields.
        if (type == typeof(CoreID)) return new CoreID("Card", random.Next());
        if (type == typeof(MultiCoreObjectProxySync)) return Sync();
        if (type == typeof(KSLSActionList)) return new KSLSActionList([.. Some(() => new KSLSAction(random.Next()))]);
        if (type == typeof(KSMultiLSActionList)) return new KSMultiLSActionList(random.Next(), (List<KSLSActionList>)Make(typeof(List<KSLSActionList>)));
        if (type == typeof(QXBattlePlayerID)) return new QXBattlePlayerID(random.Next(4));
        if (type == typeof(QXShop)) return Shop();
        // An array has no constructor without a length, so it is made here with 0 to 3 places and
        // then filled.
        if (type.IsArray) return Fill(Array.CreateInstance(type.GetElementType()!, random.Next(4)), type.GetElementType()!);
        // CreateInstance gives null for a nullable type. The error names the type, which then
        // needs a case of its own above.
        if (Activator.CreateInstance(type) is not { } value) throw new InvalidOperationException($"no value of {type}");
        // A view goes by its schema and must not fall through to Members, which would overwrite
        // its inner fields.
        if (value is CoreObjectProxy view) return View(view, type);
        // Keys pass through Distinct because Add throws on a key that is already there. A map can
        // therefore end up smaller than the number drawn.
        if (value is IList list)
            foreach (var item in Some(() => Make(type.GetGenericArguments()[0])))
                list.Add(item);
        else if (value is IDictionary map)
            foreach (var key in Some(() => Make(type.GetGenericArguments()[0])).Distinct())
                map.Add(key, Make(type.GetGenericArguments()[1]));
        else
            Members(value);
        return value;
    }

    /// <summary>
    /// Gives 0 to 3 items, so empty lists occur as well. ToArray runs the maker once for each item;
    /// a lazy sequence would draw new values whenever it is read again.
    /// </summary>
    private T[] Some<T>(Func<T> make) => Enumerable.Range(0, random.Next(4)).Select(_ => make()).ToArray();

    private Array Fill(Array array, Type type)
    {
        for (var i = 0; i < array.Length; i++)
            array.SetValue(Make(type), i);
        return array;
    }

    /// <summary>
    /// Private fields are included, which also reaches the fields behind properties. A struct
    /// arrives boxed, and SetValue changes that box, so Make can return the same object.
    /// </summary>
    private void Members(object value)
    {
        foreach (var field in value.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            field.SetValue(value, Make(field.FieldType));
    }

    /// <summary>
    /// Sets about half of the elements, so that views with gaps are sent too. The schema is found
    /// by the name of the class.
    /// </summary>
    private CoreObjectProxy View(CoreObjectProxy view, Type type)
    {
        var schema = CoreObjectProxyManager.Instance.getSchema(type.Name)!;
        foreach (var element in schema.ElementsDesc.InOrder)
            if (random.Next(2) == 0)
                view.setAttribute(element.Name, Value(element.Type));
        return view;
    }

    /// <summary>
    /// Quarters such as 249.75 have an exact binary form, so a Real does not change by rounding on
    /// its way. The last arm serves the remaining types with a list of references, one of them
    /// negative.
    /// </summary>
    private CoreValue Value(CoreValue.Type type) => type switch
    {
        CoreValue.Type.Int => random.Next(),
        CoreValue.Type.UInt => (uint)random.Next(5),
        CoreValue.Type.Real => random.Next(1000) / 4.0,
        CoreValue.Type.String => (string)Make(typeof(string)),
        CoreValue.Type.Boolean => true,
        _ => new[] { new CoreID("Card", 7), new CoreID("Guild", -8) },
    };

    /// <summary>
    /// Holds both kinds of change: whole records, at most one for a category and with every element
    /// set, and single attributes of a record known only by its ID.
    /// </summary>
    private MultiCoreObjectProxySync Sync()
    {
        var sync = new MultiCoreObjectProxySync();
        foreach (var category in Some(() => random.Next(2) == 0 ? "Account" : "ChestEntity").Distinct())
        {
            var record = CoreObjectProxyManager.Instance.createProxy(category);
            record.ID = new(category, -random.Next());
            foreach (var element in CoreObjectProxyManager.Instance.getSchema(category)!.ElementsDesc.InOrder)
                record.setAttribute(element.Name, Value(element.Type));
            sync.UpdateList.Add(record.ID, record);
        }
        sync.SyncList.AddRange(Some(() => new CoreObjectProxySync(new("Account", -5), [new("Gold", random.Next()), new("Deck", 1)])));
        return sync;
    }

    /// <summary>
    /// The shop's type decides the class of its items, so it is set first. Create can return null,
    /// and such an item is added as it is, so the protocol has to carry the gap.
    /// </summary>
    private QXShop Shop()
    {
        var shop = new QXShop { ID = random.Next(), Type = (AutoGen.EShopType)random.Next(34), Refresh = random.Next() };
        foreach (var item in Some(() => QXShopItem.Create(shop.Type)))
        {
            if (item is not null) item.ID = random.Next();
            if (item is QXShopItemCard card) card.Num = 3;
            if (item is QXShopItemArenaPack pack) pack.Flag = true;
            shop.Items.Add(item);
        }
        return shop;
    }
}
