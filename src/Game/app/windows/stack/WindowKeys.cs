namespace Quorvex.Game;

/// <summary>
/// What keys do in every window: Tab goes from field to field, Enter does what the main button does, and one that asks for nothing
/// but a line has its field ready.
/// </summary>
/// <param name="pages">Without a window, Tab goes through the fields that are to be seen here.</param>
internal sealed class WindowKeys(Func<Node?> pages)
{
    /// <summary>Beside its field such a window has its main button and the way out.</summary>
    private const int FewControls = 3;

    private UIGenericWindow? seen;

    /// <param name="top">The window that has the keys, if any.</param>
    public void Handle(UIGenericWindow? top)
    {
        if (top is { isShown: false } || UIMessage.Instance is { isShown: true })
            return;
        if (seen != top)
            MakeReady(top);
        if (Keys.Tab != 0)
            Step(FieldsOf(top?.Node ?? pages()), Keys.Tab);
        else if (Keys.Accept && top is not null)
            Accept(top, Keys.AcceptFrom);
    }

    /// <summary>A window that has come by itself takes nothing at first.</summary>
    private void MakeReady(UIGenericWindow? window)
    {
        var only = window?.Node.GetAllBelow<Control>().Count <= FewControls && window.Node.GetAllBelow<TextInput>() is [var field] ? field : null;
        if (only is not null && !Engine.IsInReach((UiNode)only.Node))
            return;
        seen = window;
        only?.FocusAll();
    }

    private static void Step(List<TextInput> fields, int way)
    {
        var now = TextInput.Focused is { } field ? fields.IndexOf(field) : way > 0 ? -1 : 0;
        if (fields.Count > 0)
            fields[(now + way + fields.Count) % fields.Count].FocusAll();
    }

    private static void Accept(UIGenericWindow window, TextInput? field)
    {
        if (MainButton(window, field) is not { } button)
            return;
        Keys.TakeAccept();
        button.Tap();
        // What was refused is written anew.
        if (window.isShown)
            field?.Focus();
    }

    /// <summary>Those that can be seen, as they are read.</summary>
    private static List<TextInput> FieldsOf(Node? root) =>
    [
        .. from field in root?.GetAllBelow<TextInput>() ?? []
           where field.IsUsable && Engine.IsInReach((UiNode)field.Node)
           let place = ((UiNode)field.Node).WorldRect
           orderby MathF.Round(-place.Center.Y / place.Height), place.X
           select field,
    ];

    /// <summary>The first bright one, below the field if there is one.</summary>
    private static Button? MainButton(UIGenericWindow window, TextInput? field) =>
        window.Node.GetAllBelow<Button>().Find(button => button.IsUsable && button.Look is "button green" or "button amber" or "button-large amber" &&
            Engine.IsInReach((UiNode)button.Node) && (field is null || Height(button) < Height(field)));

    private static float Height(Component control) => ((UiNode)control.Node).WorldRect.Center.Y;
}
