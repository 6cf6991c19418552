using Client.Tests.Exploration;
using Client.Tests.Platform;
using Engine;
using static Client.Tests.Social.Captains;

namespace Client.Tests.Social;

/// <summary>Tests spoken chat messages. The test itself replaces the phone's voice functions.</summary>
public sealed class VoiceTests : EditionFixture
{
    readonly VoiceChatInput voice;

    public VoiceTests()
    {
        Set(AppConfig.CONFIG_OF_CHAT_VOICE_URL, "http://voice.example/voice?");
        SetOwnPlayer();
        VoiceChatInput.EnsureCreated();
        voice = VoiceChatInput.Instance;
        var folder = FileUtils.getSaveFilePath();
        Directory.CreateDirectory(folder);
        File.WriteAllText(folder + ChatDefine.VOICE_CHAT_MP3_FILE, "sound");
    }

    void WaitSeconds(float seconds)
    {
        for (var end = World.Clock.Time + seconds; World.Clock.Time < end;) World.Run(1);
    }

    void RecordVoice(ChatChannelType channel, float seconds, params string[] results)
    {
        voice.start(channel);
        WaitSeconds(seconds);
        voice.stop();
        foreach (var words in results) voice.onResult(words);
        Settle();
    }

    [Theory]
    [InlineData(1.5f, 0)]
    [InlineData(3f, 1)]
    public void Voice_message_is_sent_once_if_it_is_long_enough(float seconds, int lines)
    {
        using var outbox = new Outbox();
        RecordVoice(ChatChannelType.WORLD, seconds, "Mind the step", "Mind the gap");
        Assert.Equal(lines, outbox.Sent.OfType<chat_c2s>().Count(static line => line.msginfo == "Mind the step"));
        Assert.Equal(lines, outbox.Sent.Count);
        Assert.Equal(lines == 0 ? "" : "http://voice.example/voice?server=&roleid=1", string.Join(' ', Requests));
    }

    sealed class SlowServer(Task end) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            await end;
            return new HttpResponseMessage { Content = new StringContent("") };
        }
    }

    [Fact]
    public void Private_voice_message_goes_to_the_player_selected_at_its_start()
    {
        using var outbox = new Outbox();
        RecordVoice(ChatChannelType.PRIVATE, 3, "Nobody hears this");
        Assert.Empty(outbox.Sent);
        ChatManager.Instance.data.SetPartner(Role(7));
        voice.start(ChatChannelType.PRIVATE);
        ChatManager.Instance.data.SetPartner(Role(8));
        WaitSeconds(3);
        voice.stop();
        var upload = new TaskCompletionSource();
        WebCall.Transport = new SlowServer(upload.Task);
        voice.onResult("For seven");
        // The player starts the next recording, for the world chat, while the first one is still being uploaded. The first one must still be sent to
        // player 7.
        voice.start(ChatChannelType.WORLD);
        upload.SetResult();
        Settle();
        Assert.Equal([7], outbox.Sent.OfType<chat_c2s>().Select(static line => line.roleid));
    }
}
