using Rate = Client.ModelDefine.ModelShowRateType;
using static Shared.ScenarioTalkDefine;

namespace Client;

// The two speakers of a dialogue, one on each side. The active speaker is bright, the other one dark.
public sealed partial class ScenarioTalkWnd
{
    const int HiddenMode = 0, SilhouetteMode = 2;
    const int SpeechSoundCount = 5;
    const int SlideDistance = 760;
    /// <summary>The maximum time that a line waits for its speaker's model, in seconds.</summary>
    const float MaxWait = 1;
    /// <summary>The time in which a speaker slides in, in seconds.</summary>
    const float SlideTime = 0.2f;
    static readonly Color ROLEBLACK_COLOR = new(80, 80, 80);

    [Node("node/Con/roleTexCon/myRoleOffset/offset/myModePos")] UITexture m_myModePos;
    [Node("node/Con/roleTexCon/otherRoleOffset/offset/otherModePos")] UITexture m_otherModePos;

    RotateModel m_myView = null!, m_otherView = null!;
    /// <summary>The model of the current speaker while the text appears letter by letter. Null afterwards.</summary>
    BaseModel? m_talkModel;
    /// <summary>Maps the IDs of heroes outside the team to the IDs of the heroes who speak in their place.</summary>
    readonly Dictionary<int, int> m_standIns = [];

    void InitSpeakers()
    {
        m_myView = m_myModePos.Node.Add(new RotateModel { p_needInitAction = false, p_needHeadFace = false });
        m_otherView = m_otherModePos.Node.Add(new RotateModel { p_needInitAction = false, p_needHeadFace = false });
        HideSpeakers();
    }

    void HideSpeakers() => m_myModePos.Node.Active = m_otherModePos.Node.Active = false;

    void ShowSpeakers(talk_show_configItem line)
    {
        setRoleMode(m_myView, line, line.who_say == (int)TalkOpenType.LEFT, getTalkModeId(line.type, ActualSpeaker(line.actor_id, line.modetype)), line.modetype);
        setRoleMode(m_otherView, line, line.who_say == (int)TalkOpenType.RIGHT, getTalkModeId(line.right_type, ActualSpeaker(line.right_actor_id, line.right_modetype)), line.right_modetype);
    }

    int ActualSpeaker(int speaker, int mode)
    {
        if (mode != ReplaceableMode) return speaker;
        if (!m_standIns.TryGetValue(speaker, out var other))
            m_standIns[speaker] = other = OwnHero.SpeakerFor(speaker, SpeakersOf(m_talkproto?.group).Concat(m_standIns.Values));
        return other;
    }

    static IEnumerable<int> SpeakersOf(string? group) =>
        talk_show_config.Instance._table.Where(line => line.group == group).SelectMany(static line => (int[])[line.actor_id, line.right_actor_id]);

    void setRoleMode(RotateModel view, talk_show_configItem line, bool isSpeaking, int modelId, int mode)
    {
        view.Node.Active = mode != HiddenMode && model_config.Instance.FindById(modelId) is not null;
        if (!view.Node.Active) return;
        var picture = view.Node.Get<UITexture>()!;
        picture.Color = ColorDefine.WHITE;
        if (view.p_rolemodel is { IsLoadingModel: false } shown && shown.p_modelId == modelId)
        {
            Ready();
            if (isSpeaking) m_contentWriter.Enabled = true;
        }
        else view.setData(modelId, Arrive, ratetype: Rate.SCENARIO);

        void Arrive()
        {
            var slide = view.Node.GetOrAdd<RoleTextureAppearTween>();
            slide.init();
            slide.PlayForwad(view == m_myView ? -SlideDistance : SlideDistance);
            Ready();
            if (isSpeaking) RunAfterDelay(SlideTime, () => m_contentWriter.Enabled = true);
        }

        void Ready()
        {
            if (mode == SilhouetteMode) picture.Color = ColorDefine.BLACK_COLOR;
            else if (!isSpeaking) picture.Color = ROLEBLACK_COLOR;
            else if (m_talkproto == line && view.p_rolemodel is { } model) setModelTalk(model, line);
        }
    }

    void setModelTalk(BaseModel model, talk_show_configItem line)
    {
        m_talkModel = model;
        model.playFacePartAnim(WoSpriteAnimator.PART_KEY.EYE, line.face_action);
        if (line.action.Length > 0) model.simplePlayAction(line.action, true);
        model.playFacePartAnim(WoSpriteAnimator.PART_KEY.MOUTH, line.mouse_action);
        if (model_sound_config.Instance.FindById(model.p_modelId)?.skill is not (null or None)) model.playRoleSoundByModelId(SpeechSoundOf(line), null);
    }

    /// <summary>Questions have their own sound.</summary>
    static string SpeechSoundOf(talk_show_configItem line) =>
        DialogueText(line.word).EndsWith('?') ? "ask" : $"say_{1 + Math.Abs(State.HashOf(line.word) % SpeechSoundCount)}";

    void typeWriteFinish()
    {
        if (m_talkproto is { } line) m_talkModel?.playFacePartAnim(WoSpriteAnimator.PART_KEY.MOUTH, line.face_action);
        // Ends the speaking action, which would otherwise loop forever.
        if (m_talkModel?.isAction(SpeakAction) == true) m_talkModel.simplePlayAction(ActionNameDefine.ACTION_DISPLAY_IDLE, true);
        m_talkModel = null;
    }

    string NameOfSpeaker(talk_show_configItem line) => SpeakerOf(line) is var (type, id) ? getTalkNameStr(type, id, line.talkname) : "";

    string FaceOfSpeaker(talk_show_configItem line) =>
        SpeakerOf(line) is var (type, id) ? model_config.Instance.FindById(getTalkModeId(type, id))?.head_icon ?? "" : "";

    /// <summary>Returns the type of the speaker (hero or monster) and its ID. Null for thoughts and for the player.</summary>
    (int Type, int Id)? SpeakerOf(talk_show_configItem line) => (TalkOpenType)line.who_say switch
    {
        TalkOpenType.LEFT => (line.type, ActualSpeaker(line.actor_id, line.modetype)),
        TalkOpenType.RIGHT => (line.right_type, ActualSpeaker(line.right_actor_id, line.right_modetype)),
        _ => null,
    };

    static string getTalkNameStr(int type, int id, string talkname) => HasValue(talkname)
        ? DialogueText(talkname) : Text(type == (int)MODETYPE.HERO ? servant_hero_proto.Instance.FindById(id)?.namekey : creature_proto.Instance.FindById(id)?.namekey);

    static int getTalkModeId(int type, int id) =>
        (type == (int)MODETYPE.HERO ? servant_hero_proto.Instance.FindById(id)?.resId : creature_proto.Instance.FindById(id)?.modelid) ?? 0;
}
