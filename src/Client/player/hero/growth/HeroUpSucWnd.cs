namespace Client;

/// <summary>
/// Celebrates a breakthrough or an awakening. Compares the hero before and after it: the attributes, and the marks for breakthroughs or awakenings.
/// A tap closes the window.
/// </summary>
public sealed partial class HeroUpSucWnd : BaseWnd
{
    static readonly (int Key, string Name)[] rows =
        [(ATTR_FIGHTFORCE, "Attr_Key_4006"), (ATTR_HPMAX, "Attr_Key_4002"), (ATTR_ATTACK, "Attr_Key_3016"), (ATTR_DEFENSE, "Attr_Key_3018")];

    [Argument] long heroId;
    [Argument] OpenBreakType m_opentype;
    [Argument] kvobject[] m_changeattr;
    [Node("cleararea")] Node cleararea;
    [Node("WndBg/tipsLb")] UILabel tipsLb;
    [Node("TopNode/Title")] UILabel titleLb;
    [Node("TopNode/TitleeffectLb")] UILabel titleeffectLb;
    [Node("rolePictexture/rolePictexture")] Node m_rolePicTexture;
    [Node("rolePictexture/rolePictexture1")] Node m_rolePic1Texture;
    [Node("ContentNode/AttrCon")] Node attrCon;
    [Node("ContentNode/AttrCon/{0..3}/attrnameLb")] UILabel[] nameLbs;
    [Node("ContentNode/AttrCon/{0..3}/oldvalueLb")] UILabel[] oldLbs;
    [Node("ContentNode/AttrCon/{0..3}/newvalueLb")] UILabel[] newLbs;
    [Node("ContentNode/WeakCon")] Node weakCon;
    [Node("ContentNode/WeakCon/0/attrnameLb")] UILabel m_weakdesLb;
    [Node("ContentNode/WeakCon/0/oldvalueLb")] UILabel m_weakoldLb;
    [Node("ContentNode/WeakCon/0/newvalueLb")] UILabel m_weaknewLb;
    [Node("ContentNode/BreakChange")] Node breakChange;
    [Node("ContentNode/BreakChange/OldLevel/BreakNode/*")] UISprite[] oldBreaks;
    [Node("ContentNode/BreakChange/NewLevel/BreakNode/*")] UISprite[] newBreaks;
    [Node("ContentNode/WeakChange")] Node weakChange;
    [Node("ContentNode/WeakChange/OldWeak/*")] UISprite[] oldWeaks;
    [Node("ContentNode/WeakChange/NewWeak/*")] UISprite[] newWeaks;

    [Node("ContentNode/burst")] Node burst;

    /// <summary>The delay and the durations of the animation that shows the hero's new mark, in seconds.</summary>
    const float MarkDelay = 0.55f, GrowDuration = 0.12f, ShrinkDuration = 0.16f;

    readonly Dictionary<Node, Vector3> positions = [];
    BaseData m_data = null!;

    protected override void OnArguments() => m_data = HeroListManager.Instance.getHeroDataById(heroId)!;

    protected override void init() => m_hadbackfunc = true;

    protected override void initFixLb()
    {
        for (var i = 0; i < rows.Length; i++) nameLbs[i].Text = Text(rows[i].Name);
        m_weakdesLb.Text = nameLbs[0].Text;
    }

    protected override void registEvent() => cleararea.OnClick(onClickBackFunc);

    protected override void onClickBackFunc() => CloseWnd(false);

    protected override void initWnd()
    {
        ShowValues();
        ShowMarks();
        if (HeroUtil.Row(m_data) is not { } row) return;
        ShowPicture(row.resId);
        PlayVoice(row.resId);
    }

    long getchangeval(int key) => Convert.ToInt64(BaseData.getValueByKeyFromKVObject(key, m_changeattr), System.Globalization.CultureInfo.InvariantCulture);

    void ShowValues()
    {
        for (var i = 0; i < rows.Length; i++)
        {
            var now = m_data.getValueInt64(rows[i].Key);
            (oldLbs[i].Text, newLbs[i].Text) = (NumberTexts.Of(now - getchangeval(rows[i].Key)), NumberTexts.Of(now));
        }
        (m_weakoldLb.Text, m_weaknewLb.Text) = (oldLbs[0].Text, newLbs[0].Text);
    }

    void ShowMarks()
    {
        var isBreak = m_opentype == OpenBreakType.OpenBreakSuc;
        attrCon.Active = isBreak;
        breakChange.Active = isBreak;
        weakCon.Active = !isBreak;
        weakChange.Active = !isBreak;
        titleLb.Text = titleeffectLb.Text = Text(isBreak ? "FOSTER_BREAKSUC_STR" : "FOSTER_AWAKESUC_STR");
        var (breaks, awakenings) = (m_data.getValueInt32(ATTR_BREAK_TIMES), m_data.getValueInt32(ATTR_WEAK_TIMES));
        HeroUtil.ShowBreakThroughs(oldBreaks, breaks - 1);
        HeroUtil.ShowBreakThroughs(newBreaks, breaks);
        HeroUtil.ShowAwakenings(oldWeaks, awakenings - 1);
        HeroUtil.ShowAwakenings(newWeaks, awakenings);
        if ((isBreak ? newBreaks.ElementAtOrDefault(breaks - 1) : newWeaks.ElementAtOrDefault(awakenings - 1)) is { } earned) PlayLandingAnimation(earned.Node);
    }

    /// <summary>Animates the new breakthrough or awakening mark, which appears after everything else in the window.</summary>
    void PlayLandingAnimation(Node mark)
    {
        mark.LocalScale = Vector3.Zero;
        UIUtils.addScaleTween(mark, 0, GrowDuration, MarkDelay, 0, 1.6f, TweenMethod.Linear, false).SetFinished(() =>
        {
            burst.Position = mark.Position;
            burst.Active = true;
            SoundManager.Instance.playUIEffectSound("reward_items.mp3");
            UIUtils.addScaleTween(mark, 1, ShrinkDuration, 0, 1.6f, 1, TweenMethod.EaseOut, false);
        });
    }

    void ShowPicture(int model)
    {
        if (model_config.Instance.FindById(model) is not { } row) return;
        foreach (var layer in (Node[])[m_rolePic1Texture, m_rolePicTexture])
        {
            layer.Active = true;
            layer.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getHeroMat(row.role_path), null);
            if (row.battleResult_off is not [var x, var y, var size, ..]) continue;
            layer.LocalScale = new Vector3(size / ModelDefine.PICTURE_SCALE_RATE, size / ModelDefine.PICTURE_SCALE_RATE, 1);
            positions.TryAdd(layer, layer.LocalPosition);
            layer.LocalPosition = positions[layer] + new Vector3(x, y, 0);
        }
    }

    void PlayVoice(int model)
    {
        if (model_sound_config.Instance.FindById(model) is not { } sounds || sounds.breakup is "" or "0") return;
        var voice = Node.GetOrAdd<AudioSourceEvent>();
        voice.init(true);
        SoundManager.Instance.playRoleSoundByModelIdUseAudioSocus(voice, model, sounds.breakup, null);
    }
}
