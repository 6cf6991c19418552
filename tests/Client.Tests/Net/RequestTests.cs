/*
 * Sends numbered requests through NetWorkManager to a local server that fails on demand, and
 * checks that each is carried out and answered once, in order. The server repeats a request's
 * number in its answer, and the handler set in the constructor collects these in answers. RunUntil
 * ties the game's clock to the real connection, so both tests can make claims about game time.
 */
using Engine;

namespace Client.Tests.Net;

public class RequestTests : GameFixture
{
    readonly FaultyServer server = new();
    readonly List<uint> answers = [];

    public RequestTests()
    {
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.IS_DEBUG, "1");
        NetWorkManager.Instance.SetHttpServer("127.0.0.1", server.Port);
        // Each request brings one message that repeats its number.
        server.Answer = request => request is tcp_serial_number_ack_c2s numbered ? [new heart_beat_s2c(numbered.sn, 0)] : [];
        NetWorkManager.Instance.AddHandler(heart_beat_s2c.MSG_ID, message => answers.Add(((heart_beat_s2c)message).time));
        Global.gameState = GameState.LOGIN;
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    static void Send(uint number, bool isLock = false, bool needKey = true) =>
        NetWorkManager.Instance.SendMsg(new tcp_serial_number_ack_c2s(number), isLock, needKey);

    /// <summary>Runs the game until something is true. Its clock waits for the server, unless that keeps silent.</summary>
    void RunUntil(Func<bool> isDone, int seconds = 60)
    {
        for (var frame = 0; frame < seconds * Clock.FramesPerSecond && !isDone(); frame++)
        {
            // The server works in real time and the game in steps. Waiting here keeps the game's
            // clock from running into a timeout while an answer is on its way; a silent server
            // lets it run on, so that the timeout can come.
            SpinWait.SpinUntil(() => !Global.httpClietnMgr.IsWaiting || server.IsSilent, TimeSpan.FromSeconds(10));
            // The client has given up on the silent request, so the clock waits for the server
            // again from the next one.
            if (!Global.httpClietnMgr.IsWaiting) server.IsSilent = false;
            World.Step();
        }
        Assert.True(isDone(), $"{answers.Count} answers, {server.Bodies.Count} attempts; {string.Join("\n", Errors)}");
    }

    [Fact]
    public void A_thousand_requests_with_many_faults_all_count_exactly_once()
    {
        var dice = new Random(7);
        var faults = Enum.GetValues<Fault>();
        // The fixed seed repeats the same dice, and the draw from 1 leaves out the first value of
        // the enum.
        server.NextFault = () => dice.Next(20) == 0 ? faults[dice.Next(1, faults.Length)] : Fault.None;
        for (uint i = 1; i <= 1000; i++) Send(i);
        RunUntil(() => answers.Count >= 1000, seconds: 3600);
        // Five more seconds give a doubled answer time to show up.
        RunSeconds(5);
        Assert.Equal(Enumerable.Range(1, 1000), answers.Select(number => (int)number));
        // A request whose reply was lost has already been carried out; its repetition must not be
        // carried out again.
        Assert.Equal(answers, server.Done.Cast<tcp_serial_number_ack_c2s>().Select(request => request.sn));
        // One attempt in twenty fails, and repetitions can fail too, so about 1000 / 0.95 = 1053
        // attempts are expected.
        Assert.InRange(server.Bodies.Count, 1030, 1080);
    }

    [Theory]
    [InlineData(Fault.DropsRequest)]
    [InlineData(Fault.DropsReply)]
    [InlineData(Fault.CutsReply)]
    [InlineData(Fault.CutsFrame)]
    [InlineData(Fault.WrongLength)]
    [InlineData(Fault.EmptyReply)]
    [InlineData(Fault.Silence)]
    [InlineData(Fault.WebError)]
    internal void A_failed_request_goes_out_again_as_it_was(Fault fault)
    {
        Queue<Fault> faults = new([fault]);
        // The first attempt fails, and the empty queue lets the rest through.
        server.NextFault = () => faults.TryDequeue(out var next) ? next : Fault.None;
        Send(1);
        Send(2);
        RunUntil(() => answers.Count == 2);
        Assert.Equal([1u, 2], answers);
        // Request 1 twice and request 2 once; the repeated body must equal the first byte for
        // byte.
        Assert.Equal(3, server.Bodies.Count);
        Assert.Equal(server.Bodies[0], server.Bodies[1]);
        Assert.Equal([1u, 2], server.Trailers.Select(trailer => trailer.sn));
        // The lower bound shows that the retry waited for its delay. Silence gets longer because
        // the client's timeout has to pass first.
        Assert.InRange(World.Clock.Time, HttpClientManager.HTTP_RETRY_DELAY_TIME, fault == Fault.Silence ? 15 : 5);
    }
}
