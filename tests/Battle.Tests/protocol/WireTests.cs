/*
 * Sends the protocol's rows through a NetworkDefinition and reads them back, whole and damaged,
 * and compares some frames with fixed bytes. Send leaves the last frame in the field sent, by way
 * of Keep; a Receiver unpacks it, and its handler leaves the values in received, by way of Take.
 * Both fields are overwritten each time, so a test must copy what it needs later. A frame is a
 * length of two bytes, an operation number of two bytes and the fields.
 */
using System.Linq.Expressions;

namespace Battle.Tests;

public class WireTests
{
    private const int Rounds = 20;
    private const int Mutations = 200;

    // A mutated count can make room for items that are then missing, for as many as the frame could hold.
    private const int AllowedBytes = 1 << 20;

    private static readonly Operation[] Rows =
        [.. new[] { typeof(Up), typeof(BattleUp), typeof(Down), typeof(BattleDown) }.SelectMany(NetworkDefinition.Rows).Select(row => row.Operation)];

    private byte[] sent = [];
    private object[]? received;

    /// <summary>
    /// Turns the schema text into its binary form and loads that into the shared Instance.
    /// WireValues looks up schemas there, so this has to come before any value is made.
    /// </summary>
    static WireTests()
    {
        var sheet = new ByteWriter();
        new CoreObjectProxyManager(SchemaFile.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "records.schema")))).writeBinary(sheet);
        Assert.True(CoreObjectProxyManager.Instance.loadBinary(sheet.Written));
    }

    [Fact]
    public void Every_row_arrives_as_it_was_sent()
    {
        var values = new WireValues(new(1));
        foreach (var row in Rows)
            for (var round = 0; round < Rounds; round++)
            {
                var fields = values.For(row);
                Send(row, fields);
                // The second Send replaces the array in sent, so the first frame is held here.
                var frame = sent;
                Receiver(row).Unpack(frame.AsSpan(2))!.Run();
                // Many field types have no equality of their own. Sending the received values
                // again and comparing bytes covers them; simple fields are also compared directly
                // below, since a loss that repeats itself would give equal bytes.
                Send(row, received!);
                Assert.Equal(frame, sent);
                Assert.Equal(frame.Length - 2, BitConverter.ToUInt16(frame));
                for (var i = 0; i < fields.Length; i++)
                    if (fields[i] is string or CoreID || fields[i].GetType() is { IsPrimitive: true } or { IsEnum: true })
                        Assert.Equal(fields[i], received![i]);
            }
    }

    [Fact]
    public void Damaged_bodies_are_read_or_refused_and_cost_no_more_than_a_frame()
    {
        var random = new Random(2);
        var values = new WireValues(random);
        foreach (var row in Rows)
        {
            var end = Receiver(row);
            for (var round = 0; round < Mutations; round++)
            {
                // A new frame serves ten rounds. The damage is done to a copy, so it does not add
                // up.
                if (round % 10 == 0) Send(row, values.For(row));
                var body = sent.AsSpan(2).ToArray();
                // The body holds just the operation number, so there is nothing to damage in this
                // row.
                if (body.Length == 2) break;
                // Positions start at 2 to keep the operation number, and with it the row. One
                // round in four cuts the end off; the others change a byte, often to 255, which
                // makes counts large.
                if (round % 4 == 0) Array.Resize(ref body, random.Next(2, body.Length));
                else body[random.Next(2, body.Length)] = (byte)(random.Next(3) == 0 ? 255 : random.Next(256));
                var before = GC.GetAllocatedBytesForCurrentThread();
                try { end.Unpack(body); }
                catch (InvalidDataException) { }
                Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, AllowedBytes);
            }
        }
    }

    /// <summary>Bytes that other programs agree on.</summary>
    [Fact]
    public void Frames_have_the_agreed_bytes()
    {
        var net = new NetworkDefinition(Keep);
        Assert.Equal("0200CB00", Hex(Up.NetGetPlayerInfo.Send(net)));
        // Read in pairs: length 6, operation 0x044C, then 5 as four bytes, lowest first. The
        // length leaves out its own two bytes.
        Assert.Equal("06004C0405000000", Hex(Up.NetAIBotCheckIn.Send(net, 5)));
        Assert.Equal("0700CE000300616263", Hex(Up.SetPlayerName.Send(net, "abc")));
        Assert.Equal("1100BF022A00000005004775696C6407000000", Hex(Up.NetGuildJoin.Send(net, 42, new("Guild", 7))));
        Assert.Equal("070031010109000000", Hex(Down.NetMatchStartAck.Send(net, new() { type = 1, watchCount = 9 })));
        Assert.Equal("0E006B02010000000807060504030201", Hex(Up.NetMailReceive.Send(net, 1, 0x0102030405060708)));

        string Hex(bool sent)
        {
            Assert.True(sent);
            return Convert.ToHexString(this.sent);
        }
    }

    /// <summary>
    /// Each row's Send has parameters of its own types, so it is called by reflection with the
    /// network first and the fields after it.
    /// </summary>
    private void Send(Operation row, object[] fields) =>
        row.GetType().GetMethod("Send")!.Invoke(row, [new NetworkDefinition(Keep), .. fields]);

    /// <summary>
    /// The span is only valid during the call, hence the copy.
    /// </summary>
    private bool Keep(ReadOnlySpan<byte> frame)
    {
        sent = frame.ToArray();
        return true;
    }

    /// <summary>
    /// Builds a handler of exactly the row's delegate type. For an Action&lt;int, string&gt; it is
    /// (a, b) =&gt; Take([a, b]), with the conversion to object boxing the int.
    /// </summary>
    private NetworkDefinition Receiver(Operation row)
    {
        var fields = row.Handler.GetGenericArguments().Select(Expression.Parameter).ToArray();
        var all = Expression.NewArrayInit(typeof(object), fields.Select(field => Expression.Convert(field, typeof(object))));
        var take = Expression.Call(Expression.Constant(this), ((Action<object[]>)Take).Method, all);
        var end = new NetworkDefinition(Keep);
        end.Receive(row, Expression.Lambda(row.Handler, take, fields).Compile());
        return end;
    }

    private void Take(object[] fields) => received = fields;
}
