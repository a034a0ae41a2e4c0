using System.Numerics;
using AutoGen;

namespace Server.Tests;

/// <summary>
/// Somebody who opens every chest that the game has for him, and taps all the time. He believes only what he sees flying out, and
/// counts.
/// </summary>
public sealed class ManyChestsTests(RunningServer server) : IDisposable
{
    private static readonly CoreID Gold = new(Resources.Category, KSGlobalDefine.RESOURCE_GOLD_ID), Diamonds = new(Resources.Category, KSGlobalDefine.RESOURCE_STONE_ID);

    private readonly TimeSpan today = server.Time.Offset;
    private readonly List<string> opened = [];
    private Dictionary<CoreID, int> counted = [];
    private UIReward.Data? last;
    private string gift = "";

    public void Dispose() => server.Time.Offset = today;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void What_flies_out_of_gifts_and_chests_is_what_the_purse_shows(int seed)
    {
        var dice = new Random(seed);
        // Twelve hours pass below, and midnight would bring another gift.
        server.Now = server.Now.Date.AddHours(25);
        using var gamer = new Gamer(server, device: Errand.Equip(server, static account => account.BattleCount = 1, chests: 2), isPupil: true);
        counted = Holdings.Now();
        var slots = UILobby.Instance!.ChestWindow!.Chests;
        server.Time.Offset += TimeSpan.FromHours(9);
        Queue<Action> wishes = new(
        [
            () => gamer.Tap("Town/Gifts/FreeChest"),
            () => gamer.Tap("Town/Gifts/CrownChest"),
            () => gamer.Tap("Town/Gifts/FreeChest"),
            () =>
            {
                counted[Diamonds] -= slots[0].NeedStone;
                Touch(gamer, slots[0].Node);
                gamer.Tap("row/Open");
            },
            () =>
            {
                Touch(gamer, slots[1].Node);
                gamer.Tap("row/Unlock");
                gamer.Client.Until(() => slots[1].LockState == UIChestItem.ELockState.COOLDOWN);
                UIWindowManager.TopWindow?.Close();
                server.Time.Offset += TimeSpan.FromHours(3);
                gamer.Client.Hurry(() => slots[1].LockState == UIChestItem.ELockState.FINISHED);
                gamer.Client.Hurry(() =>
                {
                    // The window of before may still fade.
                    if (UIWindowManager.Count == 0 && UILobby.Instance is { IsWorking: false }) Touch(gamer, slots[1].Node);
                    return UIWindowManager.TopWindow is UIOpenChest;
                });
            },
        ]);

        var quiet = 0;
        gamer.Client.Hurry(() =>
        {
            UIGuideMachine.Instance?.Remove();
            gamer.Agree();
            Count();
            if (dice.Next(3) == 0) Touch(gamer, dice);
            quiet = UIWindowManager.Count == 0 && !UILobby.Instance.IsRevealing && UIMessage.Instance is { isShown: false }
                && UILobby.Instance.DoWork(Array.Empty<object>().GetEnumerator()) ? quiet + 1 : 0;
            if (quiet < 100) return false;
            quiet = 0;
            // They come to a player who rests.
            if (Gamer.AreGiftsLeft) return false;
            if (!wishes.TryDequeue(out var wish)) return true;
            wish();
            return false;
        });
        Assert.Equal("Biscuit Tin, Biscuit Tin, Star Hamper, Matchbox, Crown Box, Matchbox, Biscuit Tin, Biscuit Tin", string.Join(", ", opened));
        Assert.Equal(All(Holdings.Now()), All(counted));
        gamer.Client.Hurry(() => gamer.Text("OwnGold") == $"{counted[Gold]:N0}");

        static IEnumerable<string> All(Dictionary<CoreID, int> things) => things.Where(static thing => thing.Value > 0).Select(static thing => $"{thing.Key} {thing.Value}").Order();
    }

    /// <summary>Looks at what is being shown. Nothing may be there twice, and each counter has to go on where the last one stood.</summary>
    private void Count()
    {
        if (UIWindowManager.TopWindow is UIOpenChest { Current: var reward } && reward != last)
        {
            last = reward;
            if (reward is null) return;
            if (opened.Count == 0 || reward.ResourceType == UIOpenChest.ChestType.RESOURCE) opened.Add(QXLocalization.Get(ChestConfig.Resolve(reward.ChestID)!.NameID));
            Assert.Equal((reward.What, counted.GetValueOrDefault(reward.What)), (reward.What, reward.Before));
            counted[reward.What] = reward.Before + reward.Num;
        }
        else if (UIWindowManager.TopWindow is LoginRewardWindow && Scene.Find("Gift") is { IsActive: true } shown)
        {
            gift = shown.GetAllBelow<Label>().Last().Text;
        }
        else if (gift.Length > 0)
        {
            counted[Gold] += int.Parse(gift[1..]);
            gift = "";
        }
    }

    /// <summary>Anywhere, and then again where the window wants it.</summary>
    private static void Touch(Gamer gamer, Random dice)
    {
        switch (UIWindowManager.TopWindow)
        {
            case LoginRewardWindow calendar: calendar.Touch(); break;
            case UIOpenChest when Scene.Find("OPEN_CHEST_WINDOW/Summary/Done") is { LocalScale.X: 1 } done: Touch(gamer, done); break;
            case UIOpenChest: gamer.Client.Engine.Tap(new Vector2(dice.Next(720), dice.Next(500, 1280))); break;
            case { isShown: true } window when window.Node.GetAllBelow<Button>().LastOrDefault(static button => button.IsUsable) is { } button: Touch(gamer, button.Node); break;
        }
    }

    private static void Touch(Gamer gamer, Node node) => gamer.Client.Engine.Tap(((UiNode)node).WorldRect.Center);
}
