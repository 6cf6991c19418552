using static Shared.ItemAttrKey;

namespace Client;

// Shows the chip's level and attributes, previews the gains from the chosen chips, and animates the progress.
public sealed partial class CircuitLevelUpWnd
{
    /// <summary>The X position of the current values: normally, and while the new values are shown next to them.</summary>
    const int m_normal_x = 80, m_chose_x = 274;

    const string m_normal_str = "anniu_1", m_chose_str = "anniu_2";
    const float ExperienceDuration = 0.8f, FastTweenDuration = 3, SlowTweenDuration = 120;

    [Node("RightNode/NormalCon/NameLb")] UILabel m_nameLb;
    [Node("RightNode/NormalCon/upgrade")] UISprite m_clickBtn;
    [Node("RightNode/NormalCon/MaxNode")] Node m_MaxNode;
    [Node("RightNode/NormalCon/LevelNode/oldlevel")] UILabel m_oldlevelLb;
    [Node("RightNode/NormalCon/LevelNode/newlevel")] UILabel m_newlevelLb;
    [Node("RightNode/NormalCon/LevelNode/moveline")] Node m_levelmoveLine;
    [Node("RightNode/NormalCon/LevelNode/expnode/expLb")] UILabel m_expLb;
    [Node("RightNode/NormalCon/LevelNode/expnode/oldexpSp")] UIProgressBar m_oldexpBar;
    [Node("RightNode/NormalCon/LevelNode/expnode/newexpSp")] UIProgressBar m_newexpBar;
    [Node("RightNode/NormalCon/LevelNode/expnode/thumbSp")] UISprite m_ThumbSp;
    [Node("RightNode/NormalCon/Attrcon/{0..2}")] Node[] m_attrRows;
    [Node("RightNode/NormalCon/Attrcon/{0..2}/icon")] UISprite[] m_attriconSp;
    [Node("RightNode/NormalCon/Attrcon/{0..2}/attrname")] UILabel[] m_attrnameLb;
    [Node("RightNode/NormalCon/Attrcon/{0..2}/oldvalLb")] UILabel[] m_attroldsLb;
    [Node("RightNode/NormalCon/Attrcon/{0..2}/newvalLb")] UILabel[] m_attrnewsLb;
    [Node("RightNode/NormalCon/Attrcon/{0..2}/moveline")] Node[] m_attrmoveline;

    ExpChangebarTween m_expchangetween = null!;
    int m_oldlevel, m_oldexp;
    /// <summary>Whether the chosen chips are enough for the highest level.</summary>
    bool ismaxexp;

    int Level => m_data.getValueInt32(ITEM_ATTR_LEVEL);
    int Experience => m_data.getValueInt32(ITEM_ATTR_EXP);

    /// <summary>The last level from which a chip can gain another level. The highest level is therefore this value plus 1.</summary>
    static int COMMONMAXLEVEL => robot_ic_level_proto.Instance.Count;

    static int ExperienceNeededAt(int level) => robot_ic_level_proto.Instance.FindById(level)?.levelxep ?? 0;

    static string LevelText(int level) => Text("COMMON_LEVEL_DIAN_NUM_LB", level);

    static string ExperienceText(int experience, int level) =>
        level > COMMONMAXLEVEL ? Text("CIRCUIT_FULL_STR") : Text("COMMON_FENHAO_STR", experience, ExperienceNeededAt(level));

    void InitProgress()
    {
        m_expchangetween = m_oldexpBar.Node.Add<ExpChangebarTween>();
        m_expchangetween.SetBarUI(m_oldexpBar, null, m_ThumbSp);
        m_ThumbSp.Node.Active = m_MaxNode.Active = false;
    }

    /// <summary>
    /// Returns the values that the chip's own attribute and its two ports have at a level. If an attribute occurs more than once, its values are
    /// added up.
    /// </summary>
    (int Key, int Value)[] ValuesAt(int level)
    {
        var key = robot_ic_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO))?.basekey ?? 0;
        var own = robot_ic_base_attr_proto.Instance.FindById(key);
        (int Key, int Value)[] all = [(key, own is null ? 0 : own.baseval + own.upval * (level - 1)),
            .. (m_data.get(ITEM_ATTR_PORT) as List<IcPort> ?? []).Select(port => (port.arrtkey, RobotManage.PortValue(port, level)))];
        return [.. all.GroupBy(static each => each.Key, static (attribute, each) => (attribute, each.Sum(static one => one.Value)))];
    }

    void ShowNames()
    {
        m_nameLb.Text = m_data.getValueString(ITEM_ATTR_NAME) ?? "";
        var values = ValuesAt(1);
        foreach (var (i, row) in m_attrRows.Index()) row.Active = i < values.Length;
        foreach (var (i, (key, _)) in values.Index()) (m_attriconSp[i].SpriteName, m_attrnameLb[i].Text) = (ItemUtil.getattricon(key), ItemUtil.getAttrOnlyStr(key));
    }

    static void ShowValues(UILabel[] labels, (int Key, int Value)[] values)
    {
        foreach (var (label, value) in labels.Zip(values)) label.Text = NumberTexts.Of(value.Value);
    }

    /// <summary>
    /// Returns the experience that the chip gains from the chosen chips. For each chosen chip, this is its base value plus the experience for its
    /// completed levels. Its progress towards the next level is lost.
    /// </summary>
    int Getallexp() => m_chosecircuitlist.Sum(static circuit => (robot_ic_proto.Instance.FindById(circuit.getValueInt32(ITEM_ATTR_PROTO))?.baseexp ?? 0)
        + Enumerable.Range(1, Math.Max(0, circuit.getValueInt32(ITEM_ATTR_LEVEL) - 1)).Sum(ExperienceNeededAt));

    /// <summary>Returns the level that a chip reaches with the given experience, and the experience that is left over.</summary>
    static (int Level, int Experience) LevelAfter(int level, int experience)
    {
        for (; level <= COMMONMAXLEVEL && experience >= ExperienceNeededAt(level); level++) experience -= ExperienceNeededAt(level);
        return (level, experience);
    }

    void UpdateUI()
    {
        m_expchangetween.StopAction();
        (m_oldlevel, m_oldexp) = (Level, Experience);
        var isHighest = Level > COMMONMAXLEVEL;
        var (level, experience) = isHighest ? (Level, 0) : LevelAfter(Level, Experience + Getallexp());
        ismaxexp = level > COMMONMAXLEVEL;
        (m_MaxNode.Active, m_clickBtn.Node.Active) = (isHighest, !isHighest);
        ShowPreview(m_chosecircuitlist.Count > 0 && !isHighest);
        m_oldlevelLb.Text = LevelText(Level);
        m_newlevelLb.Text = LevelText(level);
        m_expLb.Text = ExperienceText(experience, level);
        m_oldexpBar.Value = isHighest ? 1 : Experience / (float)ExperienceNeededAt(Level);
        m_newexpBar.Value = level > Level ? 1 : experience / (float)Math.Max(1, ExperienceNeededAt(level));
        ShowValues(m_attroldsLb, ValuesAt(Level));
        ShowValues(m_attrnewsLb, ValuesAt(level));
    }

    void ShowPreview(bool isShown)
    {
        m_levelmoveLine.Active = m_newlevelLb.Node.Active = m_newexpBar.Node.Active = isShown;
        (m_clickBtn.SpriteName, m_clickBtn.Node.Get<HitBox>()!.Enabled) = (isShown ? m_chose_str : m_normal_str, isShown);
        for (var i = 0; i < m_attroldsLb.Length; i++)
        {
            m_attrmoveline[i].Active = m_attrnewsLb[i].Node.Active = isShown;
            m_attroldsLb[i].Node.LocalPosition = m_attroldsLb[i].Node.LocalPosition with { X = isShown ? m_normal_x : m_chose_x };
        }
    }

    /// <summary>The bar fills up once for each new level.</summary>
    void AnimateExperienceBar()
    {
        var level = Level;
        m_newexpBar.Node.Active = false;
        var (from, to) = (m_oldlevel > COMMONMAXLEVEL ? 0 : m_oldexp / (float)ExperienceNeededAt(m_oldlevel), level > COMMONMAXLEVEL ? 1 : Experience / (float)ExperienceNeededAt(level));
        SoundManager.Instance.playUIEffectSound("exp_loop.mp3");
        m_expchangetween.PlayForwad(from, to, level - m_oldlevel, ExperienceDuration, ResetUI,
            (value, left) => m_expLb.Text = ExperienceText((int)(ExperienceNeededAt(level - left) * value), level - left),
            left =>
            {
                m_oldlevelLb.Text = LevelText(level - left);
                ShowValues(m_attroldsLb, ValuesAt(level - left));
            });
        if (level > m_oldlevel) LevelUpSuc();
        // Saves the level and the experience that the window now shows. Otherwise, the next update would play the same animation again.
        (m_oldlevel, m_oldexp) = (level, Experience);
    }

    void LevelUpSuc()
    {
        m_bgtween.Duration = FastTweenDuration;
        SoundManager.Instance.playUIEffectSound("ui_zhuangbeishengji.mp3");
        m_basecellNode.Get<UIEffect>()?.play();
        DelayCall(1, () => m_bgtween.Duration = SlowTweenDuration);
    }
}
