/*
 * Feeds XML texts to the fixture and checks the nodes, data and clips that come out, or the
 * mistakes that were told. Tests of valid texts assert that Mistakes is empty before they look at
 * the result, so a failure shows the message. Get takes the first component of a class from a
 * node, and Text turns a value into a string so that one theory can compare fields of different
 * types.
 */
using System.Collections;
using System.Globalization;
using Quorvex;

namespace Engine.Tests.Templates;

public class TemplateTests
{
    private readonly TemplateFixture fixture = new();

    /// <summary>
    /// A row holds a setting, the text its field should show, and the field's name where the
    /// setting is empty. Without a setting a field keeps its own default: Number stays 7.
    /// </summary>
    [Theory]
    [InlineData("Flag='true'", "True")]
    [InlineData("Number='-12'", "-12")]
    [InlineData("", "7", "Number")]
    [InlineData("Part='0.25'", "0.25")]
    [InlineData("Text='two words'", "two words")]
    [InlineData("", "", "Text")]
    [InlineData("Kind='FirstDo'", "FirstDo")]
    [InlineData("Colour='#FF000080'", "#FF000080")]
    [InlineData("Place='1,-2.5,3'", "<1, -2.5, 3>")]
    [InlineData("Numbers='1 2 3'", "1|2|3")]
    [InlineData("", "", "Numbers")]
    [InlineData("Points='1,2 3,4'", "<1, 2>|<3, 4>")]
    [InlineData("Other='#inner'", "Inner")]
    [InlineData("Mark='#inner'", "Plain")]
    [InlineData("Effect='battle/common:Dust'", "Card")]
    public void Every_form_of_value_reaches_its_field(string setting, string expected, string? field = null)
    {
        fixture.Assets["battle/common:Dust"] = new Card();
        // Other and Mark both point to #inner; the type of the field decides whether it gets the
        // node or the Plain on it.
        var root = fixture.Build($"<ui class='Window' {setting}><ui id='inner' name='Inner' class='Plain'/></ui>")!;
        Assert.Empty(fixture.Mistakes);
        Assert.Equal(expected, Text(Member.Find(typeof(Window), field ?? setting.Split('=')[0])!.Get(Get<Window>(root))));
    }

    [Fact]
    public void Slots_reach_outwards_into_lists_and_records()
    {
        // A slot is filled in a component further out, and one element may fill several. m_Tabs[1]
        // is met before m_Tabs[0] here, so the list has to take places out of order, while
        // m_Coins[] appends.
        var root = fixture.Build("""
            <ui class="Window">
              <ui slot="m_Tabs[1].m_Content m_Root"><ui class="Plain" slot="m_Tabs[0].m_Toggle m_Coins[]"/></ui>
              <ui><add class="Plain" slot="m_Coins[]"/></ui>
              <template slot="m_CardPrefab">
                <ui class="Card" Picked="#own.Take"><ui class="Plain" slot="m_Icon"><add class="Taker" id="own"/></ui></ui>
              </template>
            </ui>
            """)!;
        Assert.Empty(fixture.Mistakes);
        var window = Get<Window>(root);
        // The template is not counted as a child; its card hangs below no parent.
        Assert.Equal(2, root.Children.Count);
        Assert.Same(root.Children[0], window.Root);
        Assert.Same(root.Children[0], window.m_Tabs[1].m_Content);
        // One Plain fills both places; the second coin is the Plain that add puts on the other
        // child.
        Assert.Same(window.m_Coins[0], window.m_Tabs[0].m_Toggle);
        Assert.Equal(2, window.m_Coins.Count);
        Assert.Null(window.m_CardPrefab!.Node.Parent);
        Assert.NotNull(window.m_CardPrefab.m_Icon);
    }

    [Fact]
    public void Parts_take_parameters_content_and_ids_of_both_files()
    {
        // An id belongs to the file it is written in: Mark="#mark" finds the part's own element,
        // while a target of #mark handed in from outside finds Outer. A setting whose parameter is
        // not given is left out, so the element with $missing takes its class as its name.
        fixture.Parts["Frame"] = """
            <ui name="Frame" tag="$title" id="root">
              <ui id="mark" name="$missing" class="Plain"/>
              <ui class="Window" Mark="#mark" Other="$target"><ui class="Window" Other="#root"/></ui>
              <ui name="Content"><content/></ui>
            </ui>
            """;
        // What stands inside use is split: the ui goes where content is, the add goes to the root
        // of the part. The layer is no parameter of the part but is set on its root.
        var root = fixture.Build("""
            <ui class="Window" Other="#frame">
              <use part="Frame" id="frame" title="Shop" target="#mark" slot="m_Root" layer="3"><ui id="mark" name="Outer"/><add class="Plain"/></use>
              <use part="Frame"/>
            </ui>
            """)!;
        Assert.Empty(fixture.Mistakes);
        var frame = root.Children[0];
        Assert.Same(frame, Get<Window>(root).Root);
        Assert.Equal(("Frame", "Shop", 3, "Plain"), (frame.Name, frame.Tag, frame.Layer, frame.Children[0].Name));
        Assert.Equal("Outer", frame.Children[2].Children.Single().Name);
        Assert.NotNull(Get<Plain>(frame));
        var inner = Get<Window>(frame.Children[1]);
        Assert.Same(frame.Children[0], inner.Mark!.Node);
        Assert.Equal("Outer", inner.Other!.Name);
        // The part's root answers to two ids: root within its own file, and frame in the file that
        // uses it.
        Assert.Same(frame, Get<Window>(inner.Node.Children[0]).Other);
        Assert.Same(frame, Get<Window>(root).Other);
        Assert.Equal("", root.Children[1].Tag);
        // A second use has ids of its own, so its Mark is another Plain.
        Assert.NotSame(inner.Mark, Get<Window>(root.Children[1].Children[1]).Mark);
    }

    [Fact]
    public void Data_files_hold_lists_and_records_of_varying_classes()
    {
        // The class of an item chooses a subclass; without one the item is a Step, the type the
        // list holds.
        var data = (Schedule)fixture.Data("""
            <data class="Schedule" Key="news" Steps="1 2">
              <Items><item Time="3"/><item class="Jump" Time="4" Height="0.5"/></Items>
              <Tab Title="First"/>
            </data>
            """)!;
        Assert.Empty(fixture.Mistakes);
        Assert.Equal(("news", "1|2", "First"), (data.Key, Text(data.Steps), data.Tab.Title));
        Assert.Equal((3, 4, 0.5f), (data.Items[0].Time, data.Items[1].Time, ((Jump)data.Items[1]).Height));
    }

    [Fact]
    public void Clips_and_animators_are_read_as_they_play()
    {
        var shared = fixture.Clip("""<clip length="2" wrap="Loop"><track set="scale.x" keys="0:1 2:3"/></clip>""")!;
        fixture.Assets["battle/common:Grow"] = shared;
        // Turn states no length, so its event at 0.5, later than the last key at 0.4, sets it.
        // Grow brings its length of 2 from the shared clip.
        var root = fixture.Build("""
            <ui class="Window">
              <add class="ClipPlayer" playautomatically="false">
                <clip name="Turn"><track of="Face/Mark" set="rot.y" keys="0:0 0.4:90"/><event at="0.5" call="Show(3)"/></clip>
                <clip name="Grow" use="battle/common:Grow"/>
              </add>
              <add class="Animator" triggers="Go" flags="Shake" ints="Status" floats="Share" start="None">
                <state name="None"/>
                <state name="Fill" time="Share" loop="true" length="1"><track set="Window.Part" keys="0:0 1:1"/></state>
                <go to="Fill" if="Go !Shake Status=2" blend="0.5"/>
              </add>
              <ui name="Face"><ui name="Mark"/></ui>
            </ui>
            """)!;
        Assert.Empty(fixture.Mistakes);
        var player = Get<ClipPlayer>(root);
        Assert.Equal((0.5, 2, false), (player.Length("Turn"), player.Length("Grow"), player.PlayAutomatically));
        // Values run evenly between keys: 0.2 is half of 0.4, so 45 degrees, and 1 is half of 2,
        // so a scale of 2.
        player.Sample("Turn", 0.2);
        player.Sample("Grow", 1);
        Assert.Equal((45, 2), (root.Children[0].Children[0].LocalEulerAngles.Y, root.LocalScale.X));

        var animator = Get<Animator>(root);
        Assert.Equal(["None", "Fill"], animator.States.Select(state => state.Name));
        // This go stands outside the states, so it has no From.
        Assert.Equal((null, "Fill", 0.5), (animator.Transitions[0].From, animator.Transitions[0].To, animator.Transitions[0].Blend));
        animator.States[1].Clip.Sample(root, 0.25);
        Assert.Equal(0.25f, Get<Window>(root).Part);
    }

    /// <summary>The line with the mistake ends with !; a part is called P.</summary>
    [Theory]
    [InlineData("<ui>\n<ui\n<!/ui>", "cannot begin with")]
    [InlineData("<ui>\n text! </ui>", "texts stand in attributes")]
    [InlineData("<ui>\n<buton/>!</ui>", "no element <buton>; button?")]
    [InlineData("<ui>\n<ui class='Windo'/>!</ui>", "no class Windo")]
    [InlineData("<ui>\n<ui class='Tab'/>!</ui>", "Tab is no component")]
    [InlineData("<ui>\n<add/>!</ui>", "needs a class")]
    [InlineData("<ui class='Window'\n Numbr='1'!/>", "no setting Numbr; Number?")]
    [InlineData("<ui class='Window'\n Unseen='1'!/>", "no setting Unseen")]
    [InlineData("<ui class='Window'\n Number='1.5'!/>", "\"1.5\" does not fit; it must be a whole number")]
    [InlineData("<ui class='Window'\n Kind='Second'!/>", "one of None, FirstDo")]
    [InlineData("<ui class='Window'\n Colour='red'!/>", "#RRGGBB")]
    [InlineData("<ui class='Window'\n Place='1,2'!/>", "three numbers")]
    [InlineData("<ui\n active='no'!/>", "true or false")]
    [InlineData("<ui\n active='false'!/>", "cannot be switched off")]
    [InlineData("<ui class='Window'\n Mark='#nobody'!/>", "nothing here has the id nobody")]
    [InlineData("<ui class='Window'><ui id='a'/>\n<ui id='a'/>!</ui>", "a second time")]
    [InlineData("<ui class='Window' id='a'\n Mark='#a'!/>", "is no Plain and has none")]
    [InlineData("<ui class='Window'\n Effect='battle:Dust'!/>", "there is no Card \"battle:Dust\"")]
    [InlineData("<ui class='Window'>\n<ui slot='m_Titel'/>!</ui>", "has a field m_Titel")]
    [InlineData("<ui class='Window'>\n<ui class='Plain' slot='m_Tabs[x].m_Toggle'/>!</ui>", "no place in a list")]
    [InlineData("<ui class='Window'>\n<ui slot='m_Tabs[0].m_Togle'/>!</ui>", "Tab has no field m_Togle")]
    [InlineData("<ui>\n<ui class='Card'/>!</ui>", "Card.m_Icon is not filled")]
    [InlineData("<ui>\n<ui class='Window'>!<ui slot='m_Tabs[1].m_Content'/></ui></ui>", "m_Tabs[0] is not filled")]
    [InlineData("<ui class='Window'\n OnDone='Shut'!/>", "no component around this element has an operation Shut")]
    [InlineData("<ui class='Window'\n OnDone='Done(1)'!/>", "an operation Done with an argument")]
    [InlineData("<ui class='Window'\n OnDone='Show(1'!/>", "closing bracket")]
    [InlineData("<ui class='Window'>\n<template slot='m_CardPrefab'/>!</ui>", "exactly one element")]
    [InlineData("<ui class='Window'>\n<template slot='m_CardPrefab'><ui class='Plain'/></template>!</ui>", "is no Card")]
    [InlineData("<ui><add class='ClipPlayer'><clip>\n<track of='Face' set='pos' keys='0:1,2,3'/>!</clip></add></ui>", "ui has no child Face")]
    [InlineData("<ui><add class='ClipPlayer'><clip>\n<track set='Group.Alpha' keys='0:1'/>!</clip></add></ui>", "ui has no property Group.Alpha")]
    [InlineData("<ui><add class='ClipPlayer'><clip>\n<track set='pos.x' keys='0'/>!</clip></add></ui>", "time:value")]
    [InlineData("<ui class='Window'><add class='ClipPlayer'><clip>\n<event call='Shut'/>!</clip></add></ui>", "operation Shut")]
    [InlineData("<ui><add class='Animator' triggers='Go'><state name='A'/>\n<go to='B'/>!</add></ui>", "no state B")]
    [InlineData("<ui><add class='Animator' triggers='Go'><state name='A'/>\n<go to='A' if='Goo'/>!</add></ui>", "Goo; Go?")]
    [InlineData("<ui><add class='Animator'\n start='B'!><state name='A'/></add></ui>", "no state B")]
    [InlineData("<ui>\n<use/>!</ui>", "needs the name of a part")]
    [InlineData("<ui>\n<use part='Q'/>!</ui>", "there is no part Q")]
    [InlineData("<ui>\n<use part='P'><ui/>!</use></ui>", "no place for content")]
    [InlineData("<ui>\n<content/>!</ui>", "no part")]
    [InlineData("<ui>\n<use part='P' class='Window'/>!</ui>", "has the class Plain")]
    public void A_mistake_is_told_with_its_line(string xml, string message)
    {
        fixture.Parts["P"] = "<ui class='Plain'/>";
        // The marks are taken out before building, so a row cannot use ! for itself, as a
        // condition such as !Shake would.
        fixture.Build(xml.Replace("!", "", StringComparison.Ordinal));
        var line = xml[..xml.IndexOf('!', StringComparison.Ordinal)].Count(letter => letter == '\n') + 1;
        // One mistake must not bring on others, so a second message fails the row too.
        var mistake = Assert.Single(fixture.Mistakes);
        Assert.StartsWith($"T({line}): ", mistake, StringComparison.Ordinal);
        Assert.Contains(message, mistake, StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public void Parts_in_a_circle_are_told()
    {
        fixture.Parts["A"] = "<ui>\n<use part='B'/></ui>";
        fixture.Parts["B"] = "<ui>\n\n<use part='A'/></ui>";
        fixture.Build("<ui><use part='A'/></ui>");
        Assert.StartsWith("B(3): the part A uses itself", Assert.Single(fixture.Mistakes), StringComparison.Ordinal);
    }

    [Fact]
    public void Handlers_find_the_nearest_operation_and_the_fitting_overload()
    {
        // Card has no Show or Done, so the search goes outwards to the Window around it. The form
        // of the argument picks the overload: 2 takes the one with int, shop the one with string.
        // #other names its Window directly.
        var root = fixture.Build("""
            <ui class="Window">
              <ui class="Card" Picked="Show(2); Show(shop); Done; #other.Close"><add class="Plain" slot="m_Icon"/></ui>
              <ui class="Window" id="other"/>
            </ui>
            """)!;
        Assert.Empty(fixture.Mistakes);
        Get<Card>(root.Children[0]).Picked.Raise();
        Assert.Equal(["number 2", "page shop", "Done"], Get<Window>(root).Calls);
        Assert.Equal(["Close"], Get<Window>(root.Children[1]).Calls);
    }

    /// <summary>
    /// First throws when the class is missing, so a test needs no check of its own; a subclass
    /// counts too.
    /// </summary>
    private static T Get<T>(Node node) where T : Component => node.Components.OfType<T>().First();

    /// <summary>
    /// The order of the cases matters: a string is enumerable too and would be split into letters
    /// if the list case came first. Null and an empty list both become an empty text.
    /// </summary>
    private static string Text(object? value) => value switch
    {
        Node node => node.Name,
        Component component => component.GetType().Name,
        string text => text,
        IEnumerable list => string.Join('|', list.Cast<object>().Select(Text)),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}

internal sealed class Taker : Component
{
    /// <summary>
    /// Only has to exist, so that Picked="#own.Take" in a template finds an operation.
    /// </summary>
    private void Take() { }
}
