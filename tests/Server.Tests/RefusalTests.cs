using System.Buffers.Binary;
using System.Net.Sockets;
using Quorvex.Battle;

namespace Server.Tests;

public sealed class RefusalTests(RunningServer server)
{
    [Fact]
    public void Nobody_who_was_refused_hears_of_success()
    {
        var refusal = new byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(refusal, (int)ErrorCode.ERROR_UNAUTHORIZED);
        Assert.All([.. NetworkDefinition.Rows(typeof(Up)), .. NetworkDefinition.Rows(typeof(BattleUp))], request =>
        {
            // All but a few want to know first who asks.
            if (Quorvex.Server.Answers.IsForStrangers(request.Operation)) return;
            foreach (var answer in Ask(request.Operation))
                Assert.True(answer.AsSpan().IndexOf(refusal) > 0, $"{request.Name} got {Convert.ToHexString(answer)}");
        });
    }

    [Theory]
    [InlineData(0)]
    [InlineData(Quorvex.Server.Limits.LongestRequest + 1)]
    public void Whoever_says_nothing_or_too_much_is_cut_off(int length)
    {
        using var client = new TcpClient("127.0.0.1", server.LobbyPort) { ReceiveTimeout = 10_000 };
        var frame = new byte[2 + length];
        BinaryPrimitives.WriteUInt16LittleEndian(frame, (ushort)length);
        client.GetStream().Write(frame);
        Assert.Equal(0, client.GetStream().Read(frame));
    }

    [Fact]
    public void The_longest_line_of_chat_is_heard()
    {
        using var client = Client.InLobby(server);
        var line = string.Concat(Enumerable.Repeat("🦉", KSGlobalDefine.MAX_TEXT_LETTERS / 2));
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, client.Wait(QXClient.GuildChat(EGuildChatOperation.Say, line)));
    }

    /// <summary>All answers until the connection closes or shows that nothing more will come.</summary>
    private List<byte[]> Ask(Operation request)
    {
        using var client = new TcpClient("127.0.0.1", server.LobbyPort);
        var stream = client.GetStream();
        var net = new NetworkDefinition(frame =>
        {
            stream.Write(frame);
            return true;
        });
        request.SendBlank(net);
        Up.NetPing.Send(net);
        var answers = new List<byte[]>();
        var size = new byte[2];
        while (stream.ReadAtLeast(size, 2, throwOnEndOfStream: false) == 2)
        {
            var body = new byte[BinaryPrimitives.ReadUInt16LittleEndian(size)];
            stream.ReadExactly(body);
            if (BinaryPrimitives.ReadInt16LittleEndian(body) == Down.NetPong.Number) break;
            answers.Add(body);
        }
        return answers;
    }
}
