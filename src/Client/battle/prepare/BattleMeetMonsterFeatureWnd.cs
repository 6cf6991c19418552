namespace Client;

/// <summary>Enemy traits that are new to the player.</summary>
/// <param name="p_bearers">For each trait, the models of the enemies that have it.</param>
public sealed record BattleMeetMonsterFeatureWndData(List<int> p_featureIds, ILookup<int, int>? p_bearers = null);

/// <summary>Explains new monster traits, one after the other. The battle waits until the window closes.</summary>
public sealed partial class BattleMeetMonsterFeatureWnd : BaseWnd
{
    const string First = "BattleMeetMonsterFeatureWnd", Next = "BattleMeetMonsterFeatureWnd_2";

    [Argument] BattleMeetMonsterFeatureWndData m_data;
    [Node("actionnode")] Node m_actionnode;
    [Node("actionnode/findnode/findLb")] UILabel findLb;
    [Node("actionnode/analysisnode/analysisLb")] UILabel analysisLb;
    [Node("actionnode/reportnode/titlenode/reportLb")] UILabel reportLb;
    [Node("actionnode/reportnode/featurenode/featureSp")] UISprite m_featureSp;
    [Node("actionnode/reportnode/featurenode/featureLb")] UILabel m_featureLb;
    [Node("actionnode/reportnode/featurenode/bearers/*")] UISprite[] m_bearers;
    [Node("actionnode/reportnode/contentview/content")] QorGridList m_grid;
    [Node("actionnode/anyarea")] Node m_anyareanode;
    [Node("actionnode/anyarea/tipLb")] UILabel tipLb;

    /// <summary>Applies after the animation. Players who are still tapping to skip the animation would otherwise close the report unread.</summary>
    const float TapIgnoreSeconds = 0.8f;

    QorPlayAnimtion player = null!;
    int m_showIndex;
    bool m_isplayend;

    protected override void OnArguments() => (m_showIndex, m_isplayend) = (0, false);

    protected override void init()
    {
        player = m_actionnode.Add<QorPlayAnimtion>();
        m_grid.OnCreateCell += static node => node.GetOrAdd<BattleMeetMonsterFeatureCell>();
        m_grid.init();
        // The player can also continue with a tap on the report, and not only with a tap outside it.
        m_grid.Node.Parent!.Child("touchwidget").OnClick(onClickOutOfSelf);
        m_anyareanode.Active = false;
    }

    protected override void initWnd()
    {
        ShowFeatureShow();
        SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_FIND_TEZHI);
        player.PlayAndReset(First, () =>
        {
            SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_SAOMIAO_TEZHI);
            player.PlayAndReset(Next, onPlayShowEnd);
        });
    }

    /// <summary>
    /// Called after a tap anywhere. Shows the next trait, or closes the window after the last one. Does nothing until the whole report is visible.
    /// </summary>
    public override void onClickOutOfSelf()
    {
        if (!m_isplayend) return;
        if (++m_showIndex < m_data.p_featureIds.Count) PlayNextShow();
        else Hide();
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) Event.ON_BATTLE_FEATURE_SHOW_END.Publish();
    }

    void onPlayShowEnd()
    {
        m_anyareanode.Active = true;
        DelayCall(TapIgnoreSeconds, () => m_isplayend = true);
    }

    void PlayNextShow()
    {
        ShowFeatureShow();
        m_isplayend = m_anyareanode.Active = false;
        player.PlayAndReset(Next, onPlayShowEnd);
    }

    void ShowFeatureShow()
    {
        if (m_showIndex >= m_data.p_featureIds.Count) return;
        var id = m_data.p_featureIds[m_showIndex];
        BattleManager.Instance.AddNewMeetFeature(id);
        var skill = skill_proto.Instance.FindById(id);
        (m_featureSp.SpriteName, m_featureLb.Text) = (skill?.icon ?? "", Text(skill?.name));
        ShowBearers([.. m_data.p_bearers?[id] ?? []]);
        var report = monster_feature_proto.Instance.FindById(id);
        m_grid.SetData([.. Lines(report?.des, BattleMeetMonsterFeatureCellData.Description), .. Lines(report?.suggest, BattleMeetMonsterFeatureCellData.Suggestion)]);
    }

    /// <summary>Shows the portraits of the monsters that have the trait, as many as fit.</summary>
    void ShowBearers(int[] models)
    {
        foreach (var (i, head) in m_bearers.Index())
        {
            head.Node.Active = i < models.Length;
            if (head.Node.Active) RoleUtil.setIconByModelResId(head, models[i]);
        }
    }

    static IEnumerable<BattleMeetMonsterFeatureCellData> Lines(List<string>? keys, int type) =>
        (keys ?? []).Select(key => new BattleMeetMonsterFeatureCellData(type, Text(key)));
}

/// <summary>A line of the report about a new monster trait.</summary>
public sealed record BattleMeetMonsterFeatureCellData(int p_type, string p_des)
{
    public const int Description = 1, Suggestion = 2;
}

[Template("Battle/BattleShow/BattleMeetMonsterFeatureWnd", "actionnode/reportnode/ReporeCell")]
public sealed partial class BattleMeetMonsterFeatureCell : NewQorBaseCell<BattleMeetMonsterFeatureCellData>
{
    const int Gap = 20;

    [Node] UISprite bgsp;
    [Node] UISprite warnsp;
    [Node] UILabel reporeLb;

    public override int GetContentHeight() => m_data is null ? 0 : bgsp.Height + Gap;

    protected override void initCell()
    {
        var isDescription = m_data.p_type == BattleMeetMonsterFeatureCellData.Description;
        (warnsp.SpriteName, reporeLb.Color) = isDescription ? (StringDefine.ICON_ERROR_TIP_1, ColorDefine.NORMALWHITE) : (StringDefine.ICON_ERROR_TIP_2, ColorDefine.NORMALORANGE);
        reporeLb.Text = m_data.p_des;
    }
}
