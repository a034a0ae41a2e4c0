/*
 * Writes values through KSDataCache or straight into Prefs, then checks what a pop returns and
 * which keys remain.
 */
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>What is handed on across a restart comes once, and never to another account.</summary>
public sealed class DataCacheTests
{
    [Fact]
    public void A_value_comes_once_and_a_damaged_one_never()
    {
        KSDataCache.WriteCache("Handed", new TrainingData { ModuleName = "FIRST", Step = 3 });
        Assert.True(KSDataCache.TryPopCache<TrainingData>("Handed", out var value));
        Assert.Equal(("FIRST", 3), (value!.ModuleName, value.Step));
        Assert.False(KSDataCache.TryPopCache<TrainingData>("Handed", out _));

        // Cut-off JSON put straight into Prefs makes the pop fail on reading, and the entry must
        // be gone all the same.
        Prefs.Set("Handed", "{\"Step\":");
        Assert.False(KSDataCache.TryPopCache<TrainingData>("Handed", out _));
        Assert.False(Prefs.Has("Handed"));
    }

    [Fact]
    public void Another_account_finds_nothing_of_the_last()
    {
        string[] left = ["MatchResult", "MatchAdResult", "GuildChatSave", "LastUserPanelState", "PlayerTrophy", "MemberRCode"];
        foreach (var key in left)
            Prefs.Set(key, "of the former account");
        // The argument names just MemberRCode, so the other five keys must be cleared without
        // being named.
        KSDataCache.Clear(["MemberRCode"]);
        Assert.DoesNotContain(left, Prefs.Has);
    }
}
