namespace Client;

/// <param name="p_battleEnd">1 if the battle is already over, 0 if it is still running.</param>
public sealed record BattleReTryWndData(BattleType p_battleType, byte p_battleEnd)
{
    const string RetryPriceId = "6";

    public bool GetIsFinish() => p_battleEnd == 1;

    public string GetContentTip() => Text(
        BattleRules.Of(p_battleType).OffersRetry && GetIsFinish() ? "BATTLE_RETRY_EXPLORE_FIIL_STR" : "BATTLE_RETRY_CONTENT_STR");

    /// <summary>Whether another attempt costs gold. Always false, unless a script replaces this method.</summary>
    public static bool GetIsNeedShowCost() => false;

    public int GetCostValue() => BattleRules.Of(p_battleType).OffersRetry ? explore_common_proto.Instance.Find(RetryPriceId)?.value ?? 0 : 0;
}

/// <summary>Asks the player whether to retry a lost battle or to end it.</summary>
public sealed partial class BattleReTryWnd : BaseWnd
{
    [Argument] BattleReTryWndData m_data;
    [Node("actionnode/shownode/contentnode/desLb")] UILabel m_contentLb;
    [Node("actionnode/shownode/Bottom/RetryBtn")] Node m_retryBtn;
    [Node("actionnode/shownode/Bottom/RetryBtn/costnode")] Node m_costform;
    [Node("actionnode/shownode/Bottom/RetryBtn/costnode/costsp")] Node m_costSp;
    [Node("actionnode/shownode/Bottom/RetryBtn/costnode/costLb")] PriceLabel m_costLb;
    [Node("actionnode/shownode/Bottom/QuitBtn")] Node m_quitBtn;

    public override void SetFrame(Template frame)
    {
        AddFrame(frame, "BATTLE_RETRY_TITLE");
        // Hides the close button, since the player has to choose one of the two other buttons.
        m_closeBtn!.Active = false;
    }

    protected override void init()
    {
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
        m_hadbackfunc = true;
    }

    /// <summary>
    /// Whether the team was unusually small although the player could have added a hero. A hero who fell in an earlier battle could not be added, and a
    /// team cannot have two heroes of the same kind.
    /// </summary>
    static bool IsTeamSmall
    {
        get
        {
            if (BattleManager.Instance.p_BattleCore?.getTeamAllControllerWithDead(BattleDefine.BATTLE_TEAM_ATTACK_INDEX) is not { Count: < DefaultTeam.UsualSize } team)
                return false;
            var fallen = BattleManager.Instance.Mode.Heroes.Where(static hero => hero.GetIsDead()).Select(static hero => hero.p_herodata);
            int[] used = [.. team.Select(static hero => hero.p_data).Concat(fallen).Select(KindOf)];
            return HeroListManager.Instance.getAllHeroData().Exists(hero => !used.Contains(KindOf(hero)));
        }
    }

    static int KindOf(BaseData? hero) => hero?.getValueInt32(AttrKeyDefine.ATTR_PROTOID) ?? 0;

    protected override void initWnd()
    {
        var advice = IsTeamSmall ? Text("BATTLE_RETRY_FEW_STR") : DangerousFights.Advice(BattleManager.Instance.p_BattleCore?.p_battledata.p_battle_outpostid ?? 0);
        m_contentLb.Text = advice.Length == 0 ? m_data.GetContentTip() : $"{m_data.GetContentTip()}\n\n{advice}";
        m_costform.Active = BattleReTryWndData.GetIsNeedShowCost();
        m_costLb.Show(ResourceTypeDefine.GOLD, m_data.GetCostValue());
    }

    protected override void registEvent()
    {
        // Keeps this window open until the new battle closes it. If the servers refuse the new battle, the player can still choose between the
        // buttons.
        m_retryBtn.OnClick(() =>
        {
            // Forgets a small team, so that the game suggests a larger one. The servers let the player choose again if other heroes are on the road.
            if (IsTeamSmall) BattleManager.Instance.Mode.RememberTeam([]);
            BattleManager.Instance.Restart(m_data.p_battleEnd);
        });
        // Closes the window, which also ends the battle.
        m_quitBtn.OnClick(Hide);
    }

    /// <summary>Ignores the back key while a request to retry the battle is pending.</summary>
    protected override void onClickBackFunc()
    {
        if (!NetWorkManager.Instance.IsWaiting) Hide();
    }
}
