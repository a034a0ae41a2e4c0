/*
 * Fixes the byte format in which turns are stored, by packing lists of turns, comparing the bytes
 * and reading them back. Input that breaks off must raise an error, and a turn too large must be
 * refused. The last test checks that a sent action can only be restored with the number it was
 * sent under.
 */
namespace Battle.Tests;

public sealed class TurnFormatTests
{
    /// <summary>Turns by their numbers of actions.</summary>
    [Theory]
    [InlineData("", "000080")]
    [InlineData("0 0 1 0", "04008201341200008180")]
    [InlineData("0*127", "7F00FF80")]
    [InlineData("0*128", "8000FF8180")]
    [InlineData("0*254", "FE00FFFF80")]
    [InlineData("2 1", "020002341200003412000001341200" + "0080")]
    public void Turn_data(string turns, string bytes)
    {
        // Each part is a digit for the number of actions, with an optional repeat: 0*127 stands
        // for 127 empty turns.
        var list = new List<KSLSActionList>();
        foreach (var part in turns.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            for (var i = 0; i < (part.Contains('*') ? int.Parse(part[2..]) : 1); i++)
                list.Add(Turn(part[0] - '0'));
        // For 0 0 1 0 the bytes are 04 00 for four turns, 82 for two empty ones, 01 and the four
        // bytes of the action, 81 for one empty turn and 80 for the end. One byte counts at most
        // 127 empty turns (FF), so 128 need FF 81.
        var writer = new ByteWriter();
        KSMultiLSActionList.PackTurnData(writer, list);
        Assert.Equal(bytes, Convert.ToHexString(writer.Written));
        var reader = new ByteReader(writer.Written);
        Assert.Equal(list.Select(turn => turn.Count), KSMultiLSActionList.UnpackTurnData(ref reader).Select(turn => turn.Count));
    }

    /// <summary>
    /// The first case promises a turn and then stops; the second promises two actions and stops
    /// within the first.
    /// </summary>
    [Theory]
    [InlineData("0100")]
    [InlineData("010002341200")]
    public void Turn_data_that_ends_too_early_is_an_error(string bytes) => Assert.Throws<InvalidDataException>(() => Read(Convert.FromHexString(bytes)));

    /// <summary>A few bytes may not fill the memory.</summary>
    [Fact]
    public void Endless_turn_data_is_an_error() =>
        Assert.Throws<InvalidDataException>(() => Read([0, 0, .. Enumerable.Repeat((byte)0xFF, 1000), 0x80]));

    [Fact]
    public void A_turn_too_large_for_a_record_is_refused_before_a_byte_is_written()
    {
        var writer = new ByteWriter();
        // The first turn would fit, so a length of 0 shows that all turns are checked before any
        // is written. 128 is one too many, as the high bit of the count marks empty turns.
        Assert.Throws<ArgumentException>(() => KSMultiLSActionList.PackTurnData(writer, [Turn(1), Turn(128)]));
        Assert.Equal(0, writer.Length);
    }

    [Fact]
    public void The_server_reads_a_scrambled_action_under_its_own_number_only()
    {
        var action = new KSLSAction(0x0012ABCD);
        var sent = action.Transform(5);
        Assert.NotEqual(action, sent);
        Assert.True(sent.TryRestore(5, out var restored));
        Assert.Equal(action, restored);
        Assert.False(sent.TryRestore(6, out _));
        // One flipped bit is enough for the right number to be refused as well.
        Assert.False(new KSLSAction(sent.PackedValue ^ 1).TryRestore(5, out _));
    }

    private static KSLSActionList Turn(int actions) => actions == 0 ? KSLSActionList.Empty : new([.. Enumerable.Repeat(new KSLSAction(0x1234), actions)]);

    /// <summary>
    /// The turns read are dropped, because the callers only wait for the exception.
    /// </summary>
    private static void Read(byte[] bytes)
    {
        var reader = new ByteReader(bytes);
        KSMultiLSActionList.UnpackTurnData(ref reader);
    }
}
