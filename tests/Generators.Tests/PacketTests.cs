using Generators.Tests.Declarations;
using Microsoft.CodeAnalysis.CSharp;

namespace Generators.Tests;

public class PacketTests
{
    const string MessageDeclarations = """
        range 1 99
        packet SallyPacket SallyManage
        message 1 sally_error_s2c
        message 2 sally_start_c2s
         id int32
         heroes int64[]
        message 3 sally_look_c2s nolock nosign
        message 4 sally_old_s2c unheard
        message 7 sally_late_error_s2c
         errno int32
        message 8 sally_begin_s2c
         id int32
        message 9 sally_resume_s2c : sally_begin_s2c
        packet OtherPacket
        message 5 other_s2c
        message 6 other_c2s
        """;

    /// <summary>The smallest set of message and network classes that the generated code needs.</summary>
    const string GameCode = """
        global using System.Linq;
        using System; using System.Collections.Generic; using kt_net;
        namespace kt_net
        {
            public delegate base_message Decoder(PacketStream pack);
            public delegate void Handler(base_message message);
            public class base_message(uint id)
            {
                public uint msgid = id;
                public virtual bool encode(PacketStream pack) => true;
                public virtual bool decode(PacketStream pack) => true;
                protected void writeHead(PacketStream pack) { }
                protected static base_message decoded(base_message message, PacketStream pack) => message;
            }
            public class PacketStream
            {
                public ReadOnlySpan<byte> take(int count) => default;
                public Span<byte> room(int count) => default;
                public long[] readInt64List() => [];
                public void write(long[] list) { }
            }
            public static class BigEndian { public static T Read<T>(ReadOnlySpan<byte> from) => default!; public static void Write<T>(Span<byte> to, T value) { } }
        }
        namespace Client
        {
            public class NetWorkManager
            {
                public static NetWorkManager Instance = new();
                public static List<string> Log = new();
                public void SendMsg(base_message message, bool isLock, bool needKey) =>
                    Log.Add($"{message.GetType().Name} {string.Join(",", message.GetType().GetFields().Where(f => !f.IsStatic && f.Name != "msgid").Select(f => f.GetValue(message) is long[] list ? list.Length : f.GetValue(message)))} {isLock} {needKey}");
                public void AddHandler(uint id, Action<base_message> handler) { Log.Add($"on {id}"); handler(id switch { 5 => new other_s2c(), 7 => new sally_late_error_s2c(9), 8 => new sally_begin_s2c(3), 9 => new sally_resume_s2c(4), _ => new sally_error_s2c() }); }
            }
            public class FlyWordManager
            {
                public static FlyWordManager Instance = new();
                public void showSystemError(int id, bool needstopguide) => NetWorkManager.Log.Add($"refused {id} {needstopguide}");
            }
            public class IBaseManager
            {
                public IBaseManager() => AddHandlers();
                protected virtual void AddHandlers() { }
            }
            public partial class SallyManage : IBaseManager
            {
                public void recv_sally_error_s2c(sally_error_s2c message) => NetWorkManager.Log.Add("error");
                public void recv_sally_begin_s2c(sally_begin_s2c message) => NetWorkManager.Log.Add($"{message.msgid} with {message.id}");
                public void recv_other_s2c(base_message message) => NetWorkManager.Log.Add("other");
                public void send_sally_look_c2s() => NetWorkManager.Log.Add("by hand");
                public static List<string> Run()
                {
                    var manager = new SallyManage();
                    manager.send_sally_start_c2s(7, [1, 2]);
                    manager.send_sally_look_c2s();
                    SallyPacket.send_sally_look_c2s();
                    NetWorkManager.Log.Add(string.Join(",", SallyPacket.Received));
                    return NetWorkManager.Log;
                }
            }
        }
        """;

    [Fact]
    public void Packet_sends_requests_registers_handlers_by_name_and_adds_default_ones()
    {
        var game = Compiled.Load(GameCode, [new WireGenerator(), new PacketGenerator()], ("a/a.msg", MessageDeclarations));
        Assert.Equal(
            ["on 1", "error", "on 8", "8 with 3", "on 5", "other", "on 7", "refused 9 True", "on 9", "9 with 4", "sally_start_c2s 7,2 True True", "by hand", "sally_look_c2s  False False", "1,7,8,9"],
            (List<string>)game.GetType("Client.SallyManage")!.GetMethod("Run")!.Invoke(null, null)!);
        Assert.Null(game.GetType("Client.OtherPacket"));
    }

    [Fact]
    public void Handler_without_a_message_is_an_error()
    {
        var code = CSharpSyntaxTree.ParseText("namespace Client; class SallyManage { void recv_sally_eror_s2c(int message) { } }");
        var result = Generated.Driver(new PacketGenerator(), ("a/a.msg", MessageDeclarations)).RunGenerators(CSharpCompilation.Create("Game", [code])).GetRunResult();
        Assert.Equal("MSG015 1:44", result.Errors());
    }
}
