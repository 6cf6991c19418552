using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Client.WndNameDefine;

namespace Client.Tests.Scenario;

public sealed class TalkTests : WindowFixture
{
    const int Ottilie = 50401, Rowan = 50101;

    readonly List<string> events = [];

    [Opens(SCENARIOTALK_WND_NAME)]
    static object?[] TalkArguments() => [1001101];

    [Opens(SCENARIO_OPTION_WND)]
    static object?[] ChoiceArguments() => [talk_show_config.Instance._table.First(static line => line.next_talkid < 0)];

    [Opens(TALK_LOG_WND)]
    static object?[] Log() => [new List<TalkVo> { new("Ottilie", "One bead, one blow."), new("", "Two hit harder.") }];

    static Node? Window(string name) => Windows.getWndByname(name)?.Node;
    static Node NodeAt(string path) => Window(SCENARIOTALK_WND_NAME)!.Child("node/" + path);
    static string Read(string label) => NodeAt(label).Get<UILabel>()!.Text;
    static bool IsTalking => Windows.isOpen(SCENARIOTALK_WND_NAME);

    void LoadTalks(params talk_show_configItem[] lines)
    {
        for (var i = 0; i < lines.Length; i++)
        {
            var line = lines[i];
            if (line.id.Length == 0) (line.id, line.next_talkid) = ($"{i + 1}", line.next_talkid != 0 || i == lines.Length - 1 ? line.next_talkid : i + 2);
            line.bg_music_name ??= "1";
        }
        LoadTable(talk_show_config.Instance, Samples.TableText(lines));
    }

    void LoadWords(params (string Key, string Word)[] words) =>
        LoadTable(scenario_localization.Instance, Samples.TableText(words.Select(static word => new scenario_localizationItem { id = word.Key, word = word.Word })));

    static talk_show_configItem TalkLine(string text, int kind = 1) =>
        new() { who_say = kind, word = text, type = 1, actor_id = Ottilie, modetype = 1, right_type = 1, right_actor_id = Rowan, right_modetype = 1 };

    void Open(int talk)
    {
        GuideManager.Instance.OpenTalkWnd(talk, () => events.Add("end"));
        Settle();
    }

    /// <summary>Continues the conversation with a click on the character on the right.</summary>
    void Tap()
    {
        Hand.Click(new Vector2(400, 50));
        World.Step();
    }

    void Next()
    {
        RunSeconds(3);
        Tap();
    }

    [Fact]
    public void Speaker_moves_until_the_line_is_complete()
    {
        LoadWords(("a", "Good evening, captain. The lamps are out, all of them, from the wall down to the river, and nobody has seen who did it. Shall we go and look?"));
        var line = TalkLine("a");
        line.action = ScenarioTalkDefine.SpeakAction;
        line.face_action = WoSpriteAnimator.IDLE;
        line.mouse_action = WoSpriteAnimator.SPEEK;
        LoadTalks(line);
        Open(1);
        var speaker = NodeAt("Con/roleTexCon/myRoleOffset/offset/myModePos").Get<RotateModel>()!.p_rolemodel!;
        RunSeconds(2);
        Assert.True(NodeAt("Con/ContentLb").Get<Typewriter>()!.IsTyping);
        Assert.True(speaker.isAction(ScenarioTalkDefine.SpeakAction));
        Tap();
        RunSeconds(1);
        Assert.True(speaker.isAction("idle_normal"));
    }

    [Fact]
    public void Click_completes_the_text_then_shows_its_next_part_and_the_next_line()
    {
        LoadWords(("a", "Good evening, captain. The lamps are out.@#All of them, {player_name}."), ("b", "Not {talkname_1_50401}'s."));
        LoadTalks(TalkLine("a"), TalkLine("b", 2));
        LoadTalks([.. talk_show_config.Instance._table.Select(static line => { line.group = "7"; return line; })]);
        Windows.OpenWithCloseCallBack(SCENARIOTALK_WND_NAME, _ => events.Add("end"), [1, (Action<int>)(line => events.Add($"{line}"))]);
        Settle();
        Assert.Equal(("Ottilie", "Good evening, captain. The lamps are out.", false), (Read("Con/NameLb"), Read("Con/ContentLb"), NodeAt("jumpnode").Active));
        Assert.True(NodeAt("Con/ContentLb").Get<Typewriter>()!.IsTyping);
        Tap();
        Assert.False(NodeAt("Con/ContentLb").Get<Typewriter>()!.IsTyping);
        // The second click of a double click must not skip the text.
        Tap();
        Assert.Equal("Good evening, captain. The lamps are out.", Read("Con/ContentLb"));
        RunSeconds(0.4f);
        Tap();
        Assert.StartsWith("All of them", Read("Con/ContentLb"), StringComparison.Ordinal);
        Next();
        Assert.Equal(("Rowan", "Not Ottilie's.", true), (Read("Con/NameLb"), Read("Con/ContentLb"), NodeAt("jumpnode").Active));

        Hand.Click(NodeAt("logBtn"));
        Settle();
        var log = Window(TALK_LOG_WND)!.Child("Content/Node").Children.Where(static entry => entry.Name.StartsWith("TalkCell", StringComparison.Ordinal)).ToArray();
        Assert.Equal(["Ottilie", "Ottilie", "Rowan"], log.Select(static entry => entry.Child("NameLb").Get<UILabel>()!.Text));
        var first = log[0];
        Assert.Equal(-17f, first.LocalPosition.Y);
        Assert.Equal(first.LocalPosition.Y - 40 - first.Child("NameLb").Get<UILabel>()!.Height - first.Child("ContentLb").Get<UILabel>()!.Height, log[1].LocalPosition.Y);
        Hand.Click(Window(TALK_LOG_WND)!.Child("CloseBtn"));
        Settle();

        Next();
        Settle();
        Assert.Equal(["1", "2", "end"], events);
        Assert.False(IsTalking);
        Assert.Equal([], Errors);
    }

    /// <summary>The callback for the end of a conversation must be called in all these cases.</summary>
    [Theory]
    [InlineData("no such talk")]
    [InlineData("skipped")]
    [InlineData("while it loads")]
    [InlineData("closed by others")]
    public void Dialogue_ends_only_once(string how)
    {
        LoadWords(("a", "Hello."));
        LoadTalks(TalkLine("a"), TalkLine("a"));
        LoadTalks([.. talk_show_config.Instance._table.Select(static line => { line.group = "7"; return line; })]);
        Assets.IsHoldingBack = true;
        if (how == "no such talk") GuideManager.Instance.OpenTalkParagraph(8, () => events.Add("end"));
        else GuideManager.Instance.OpenTalkParagraph(7, () => events.Add("end"));
        if (how != "while it loads") Assets.Deliver();
        Assets.IsHoldingBack = false;
        Settle();
        switch (how)
        {
            case "skipped":
                Next();
                Hand.Click(NodeAt("jumpnode/jumpBtn"));
                break;
            case "while it loads":
                Windows.hide(SCENARIOTALK_WND_NAME, false);
                Assets.Deliver();
                break;
            case "closed by others":
                Windows.hide(SCENARIOTALK_WND_NAME, false);
                break;
        }
        Settle();
        Assert.Equal(["end"], events);
        Assert.False(IsTalking);
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// Some lines only show a title card, blinking eyes or a new scene. They end without a click, even while a battle is paused. Clicks during them
    /// must not skip the line that follows.
    /// </summary>
    [Theory]
    [InlineData(5, "")]
    [InlineData(6, "town")]
    [InlineData(7, "")]
    [InlineData(8, "")]
    [InlineData(8, "1")]
    [InlineData(8, "2")]
    public void Lines_without_a_speaker_continue_automatically(int kind, string detail)
    {
        LoadWords(("a", "Hello."), ("b", "And on."), ("card", "Night"));
        LoadTalks(new talk_show_configItem { who_say = kind, word = "card", bg_effect = kind == 8 ? detail : "", bg_tex_name = kind == 6 ? detail : "" }, TalkLine("a"), TalkLine("b"));
        World.Clock.TimeScale = 0;
        Open(1);
        for (var frame = 0; frame < 120 && Read("Con/ContentLb") != "Hello."; frame++) Tap();
        Assert.Equal((true, "Hello."), (NodeAt("Con").Active, Read("Con/ContentLb")));
        Assert.False(NodeAt("TitleNode").Active || NodeAt("EyeNode").Active);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Dialogue_background_is_kept_between_lines_and_during_black_screens()
    {
        LoadWords(("a", "Hello."));
        foreach (var name in (string[])["town", "black_bg"]) Assets.Add(PathManager.Instance.getTalkBgMat(name), new Picture(name, 8, 8));
        LoadTalks([.. new[] { "town", "1", "2", "1", "0" }.Select(static texture => { var line = TalkLine("a"); line.bg_tex_name = texture; return line; })]);
        Open(1);
        var background = NodeAt("bgTexture");
        var seen = new List<string?>();
        for (var line = 0; line < 5; line++)
        {
            // The previous background must stay until the next one has loaded.
            Assets.IsHoldingBack = true;
            if (line > 0) Next();
            seen.Add(Picture());
            Assets.IsHoldingBack = false;
            Assets.Deliver();
            seen.Add(Picture());
        }
        Assert.Equal(["town", "town", "town", "town", null, "black_bg", null, "town", null, null], seen);
        Assert.False(background.Active);

        string? Picture() => background.Active ? (background.Get<UITexture>()!.Source as Picture)?.Name : null;
    }

    [Fact]
    public void Answer_continues_or_ends_the_dialogue()
    {
        LoadWords(("a", "Well?"), ("b", "Good."), ("answers", "Either \"Yes, {player_name}.\" or \"No.\""));
        LoadTalks(new talk_show_configItem { who_say = 4, word = "a", next_talkid = -1, option_id = 3 }, TalkLine("b"));
        LoadTable(option_show_config.Instance, Samples.TableText([new option_show_configItem { id = "3", options = "answers", next_talk_ids = [2, -1, 0] }]));
        Open(1);
        Next();
        // The answers would block it.
        Assert.False(NodeAt("logBtn").Active);
        var answers = Window(SCENARIO_OPTION_WND)!.GetAll<ScenarioOptionCell>();
        Assert.Equal([82f, -38f, -158f], answers.Select(static answer => answer.Node.LocalPosition.Y));
        // Clicks right after the answers appear must be ignored, since they were meant for the conversation.
        Hand.Click(answers[0].Node.Child("bg"));
        Assert.True(Windows.isOpen(SCENARIO_OPTION_WND));
        RunSeconds(2);
        Assert.Equal("\"No.\"", answers[1].Node.Child("bg").GetAll<UILabel>()[0].Text);
        Hand.Click(answers[0].Node.Child("bg"));
        Settle();
        Assert.Equal((false, "Good.", true), (Windows.isOpen(SCENARIO_OPTION_WND), Read("Con/ContentLb"), NodeAt("logBtn").Active));

        GuideManager.Instance.OpenUnGuildeTalkWnd(1, null);
        Next();
        RunSeconds(2);
        Hand.Click(Window(SCENARIO_OPTION_WND)!.GetAll<ScenarioOptionCell>()[1].Node.Child("bg"));
        Settle();
        Assert.Equal(["end"], events);

        // If code closes the conversation, its open question must close as well.
        GuideManager.Instance.OpenUnGuildeTalkWnd(1, null);
        Next();
        Windows.hide(SCENARIOTALK_WND_NAME, false);
        Settle();
        Assert.False(Windows.isHaveOpenWnd());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Dialogue_can_be_hidden_before_it_is_loaded_and_advanced_by_code()
    {
        LoadWords(("a", "Hello."));
        LoadTalks(TalkLine("a"));
        var guide = GuideManager.Instance;
        Assert.False(guide.showNextTalk());
        Assets.IsHoldingBack = true;
        Open(1);
        guide.setTalkShow(false);
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        Settle();
        Assert.False(Window(SCENARIOTALK_WND_NAME)!.Child("node").Active);
        guide.setTalkShow(true);
        Assert.True(guide.showNextTalk());
        Assert.False(guide.showNextTalk());
        Settle();
        Assert.Equal(["end"], events);
    }

    /// <summary>
    /// The image of a speaker must reach below the window's lower edge. Otherwise, the body would end in mid-air. The text must be at the bottom.
    /// </summary>
    [Theory]
    [InlineData(1334, 750)]
    [InlineData(1024, 768)]
    [InlineData(800, 800)]
    public void Speaker_reaches_the_lower_edge_at_every_window_size(int width, int height)
    {
        LoadTalks(TalkLine("A"));
        Open(1);
        World.Ui.View.SetPixels(width, height);
        World.Step();
        var edge = -World.Ui.View.Height / 2;
        Assert.True(UiRectangle.Around(NodeAt("Con/roleTexCon/myRoleOffset/offset/myModePos")).Bottom <= edge);
        Assert.InRange(UiRectangle.Around(NodeAt("Con/wordsSp")).Bottom - edge, 0, 60);
    }
}
