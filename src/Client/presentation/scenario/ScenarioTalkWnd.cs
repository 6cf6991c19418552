using static Shared.ScenarioTalkDefine;

namespace Client;

/// <summary>
/// Shows a dialogue line by line. A tap completes the text that is appearing. Further taps show the remaining parts of the line, and after them the
/// next line.
/// </summary>
public sealed partial class ScenarioTalkWnd : BaseWnd
{
    const string None = "0", KeepCurrent = "1";

    [Node("node")] Node m_node;
    [Node("node/collider")] Node m_collider;
    [Node("node/minipic")] UISprite m_minipic;
    [Node("node/jumpnode")] Node m_jumpnode;
    [Node("node/jumpnode/jumpBtn")] Node m_jumpBtn;
    [Node("node/logBtn")] Node m_logBtn;

    readonly List<TalkVo> m_talkVoList = [];
    talk_show_configItem? m_talkproto;
    Action<int>? m_DoNetFunc;
    int m_talkId;
    bool m_isfirst = true;

    internal override bool HasBrightBackground => Arguments is [_, GuideDefine.TalkOpenType.NoBlackBg, ..];

    /// <summary>Continues the talk as a tap does. Returns false if the talk has ended.</summary>
    public bool onShowNextTalk() => m_isShowing || Advance();

    public void setTalkShow(bool isshow) => m_node.Active = isshow;

    public override void CloseWnd(bool formclickcloseBtn)
    {
        SoundManager.Instance.PlayInsertSceneSoundBack();
        base.CloseWnd(formclickcloseBtn);
    }

    /// <summary>Sets the dialogue to show. If the window is already open for an earlier dialogue, keeps the callback of the earlier one.</summary>
    protected override void InitData(object?[] list)
    {
        m_talkId = Convert.ToInt32(list[0], CultureInfo.InvariantCulture);
        if (!getIsInit()) m_DoNetFunc = list.ElementAtOrDefault(1) as Action<int>;
    }

    protected override void init()
    {
        InitSpeakers();
        InitScene();
        m_contentWriter.Finished += typeWriteFinish;
    }

    protected override void registEvent()
    {
        m_collider.OnClick(OnTap);
        m_jumpBtn.OnClick(Hide);
        m_logBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.TALK_LOG_WND, [m_talkVoList]));
    }

    protected override void initWnd() => playNextTalkId(m_talkId);

    void OnTap()
    {
        SoundManager.Instance.playUIEffectSound(SoundDefine.BATTLE_CLICK_PLOT);
        onShowNextTalk();
    }

    void playNextTalkId(int talkId)
    {
        EndLine();
        var before = m_talkproto?.group;
        m_talkproto = talk_show_config.Instance.FindById(talkId);
        if (m_talkproto?.group != before) m_standIns.Clear();
        if (m_talkproto is not { } line)
        {
            CloseWnd(false);
            return;
        }
        m_jumpnode.Active = !m_isfirst && HasValue(line.group);
        m_isfirst = false;
        if (line.who_say is not ((int)TalkOpenType.ChangeTalk or (int)TalkOpenType.ThreeDSenve)) ShowBgPic(line.bg_tex_name);
        PlaySounds(line);
        m_minipic.Node.Active = HasValue(line.minipic);
        if (HasValue(line.minipic) && line.minipic != KeepCurrent) m_minipic.SpriteName = line.minipic;
        ShowLine(line);
        m_DoNetFunc?.Invoke(talkId);
    }

    static void PlaySounds(talk_show_configItem line)
    {
        var sounds = SoundManager.Instance;
        if (!HasValue(line.bg_music_name)) sounds.stopSceneSound();
        else if (line.bg_music_name != KeepCurrent) sounds.PlayInsertSceneSound(line.bg_music_name + ".mp3");
        if (line.bg_effectmusic.Length > 1) sounds.playUIEffectSound(line.bg_effectmusic + ".mp3");
    }

    void ShowLine(talk_show_configItem line)
    {
        var kind = (TalkOpenType)line.who_say;
        switch (kind)
        {
            case TalkOpenType.ASIDE:
                setTalkContent(line, "");
                break;
            case TalkOpenType.TEAMLEADER:
                setTalkContent(line, Text("PLAYNAME_STR"));
                HideSpeakers();
                break;
            case TalkOpenType.NormalTalk:
                m_con.Active = false;
                Advance();
                break;
            case TalkOpenType.ChangeTalk:
                ChangeScene(line);
                break;
            case TalkOpenType.ShowTitle:
                ShowTitle(line);
                break;
            case TalkOpenType.OpenMove:
                PlayEyeEffect(line);
                break;
            case TalkOpenType.ThreeDSenve:
                Show3DScene(line);
                break;
            default:
                if (!m_con.Active) m_player.PlayAndReset("ScenarioTalkWnd_words", () => m_player.setAnimatorEnable(false));
                setTalkContent(line, NameOfSpeaker(line));
                m_contentWriter.Enabled = false;
                RunAfterDelay(MaxWait, () => m_contentWriter.Enabled = true);
                ShowSpeakers(line);
                break;
        }
        m_logBtn.Active = m_con.Active || m_mindNode.Active;
    }

    bool Advance()
    {
        if (m_talkproto is not { } line)
        {
            LoggerHelper.Error("onShowNextTalk: talkitem is null");
            CloseWnd(false);
            return false;
        }
        if (IsTyping)
        {
            EndTyping();
            // The second tap of a double tap must not skip the text that the first one has completed.
            DoubleTapGuard.IgnoreSecondTap();
            return true;
        }
        if (m_isHasNextLb)
        {
            setLabelNextContent();
            return true;
        }
        switch (line.next_talkid)
        {
            case -1 when LineForOwnHero(line) is { } nextId:
                playNextTalkId(nextId);
                return true;
            case -1:
                // The question's answers cover the whole screen, so these buttons would not react.
                m_clickNode.Active = m_jumpnode.Active = m_logBtn.Active = false;
                PopWindowManager.Instance.open(WndNameDefine.SCENARIO_OPTION_WND, [line]);
                return true;
            case 0:
                CloseWnd(false);
                return false;
            default:
                playNextTalkId(line.next_talkid);
                return true;
        }
    }

    /// <summary>
    /// A line of the dialogue can have a different next line for each starting hero. Returns the ID of the next line for the player's starting hero,
    /// or the last of these IDs if this hero is not in the team. Returns null if the dialogue does not depend on the hero here.
    /// </summary>
    static int? LineForOwnHero(talk_show_configItem line) =>
        option_show_config.Instance.FindById(line.option_id) is { options: "", next_talk_ids: var ways }
            ? ways.ElementAtOrDefault(OwnHero.IsMissingFromTeam ? ways.Count - 1 : OwnHero.ClassIndex) : null;

    static bool HasValue(string value) => value is not ("" or None);

    static string DialogueText(string key) => scenario_localization.Instance.Find(key)?.word ?? "";
}
