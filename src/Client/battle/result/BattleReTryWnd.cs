namespace Client;

/// <summary>What the player is asked after a lost battle.</summary>
/// <param name="p_battleEnd">1 when the battle is over.</param>
public sealed record BattleReTryWndData(BattleManager.BattleType p_battleType, byte p_battleEnd)
{
    const string PriceOfAnotherTry = "6";

    public bool GetIsFinish() => p_battleEnd == 1;

    public string GetContentTip() => Text(
        BattleRules.Of(p_battleType).OffersAnotherTry && GetIsFinish() ? "BATTLE_RETRY_EXPLORE_FIIL_STR" : "BATTLE_RETRY_CONTENT_STR");

    /// <summary>For scripts to replace: another try is free.</summary>
    public static bool GetIsNeedShowCost() => false;

    public int GetCostValue() => BattleRules.Of(p_battleType).OffersAnotherTry ? explore_common_proto.Instance.Find(PriceOfAnotherTry)?.value ?? 0 : 0;
}

/// <summary>A lost battle can be fought again, or be over.</summary>
public sealed partial class BattleReTryWnd : BaseWnd
{
    const int UsualTeam = 3;

    [Argument] BattleReTryWndData m_data;
    [Node("actionnode/shownode/contentnode/desLb")] UILabel m_contentLb;
    [Node("actionnode/shownode/Bottom/RetryBtn")] Node m_retryBtn;
    [Node("actionnode/shownode/Bottom/RetryBtn/costnode")] Node m_costform;
    [Node("actionnode/shownode/Bottom/RetryBtn/costnode/costsp")] Node m_costSp;
    [Node("actionnode/shownode/Bottom/RetryBtn/costnode/costLb")] UILabel m_costLb;
    [Node("actionnode/shownode/Bottom/QuitBtn")] Node m_quitBtn;

    public override void SetFrame(Template frame)
    {
        AddFrame(frame, "BATTLE_RETRY_TITLE");
        // One of the two has to be chosen.
        m_closeBtn!.Active = false;
    }

    protected override void init()
    {
        m_costSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
        m_hadbackfunc = true;
        base.init();
    }

    /// <summary>Fewer went than everybody may take from the beginning: no other advice helps as much.</summary>
    static bool AreFew => BattleManager.Instance.p_BattleCore?.getTeamAllControllerWithDead(BattleDefine.BATTLE_TEAM_ATTACK_INDEX).Count < UsualTeam
        && HeroListManager.Instance.getAllHeroData().Count >= UsualTeam;

    protected override void initWnd()
    {
        var advice = AreFew ? Text("BATTLE_RETRY_FEW_STR") : DangerousFights.Advice(BattleManager.Instance.p_BattleCore?.p_battledata.p_battle_outpostid ?? 0);
        m_contentLb.Text = advice.Length == 0 ? m_data.GetContentTip() : $"{m_data.GetContentTip()}\n\n{advice}";
        m_costform.Active = BattleReTryWndData.GetIsNeedShowCost();
        ShowPrice(m_costLb, ResourceTypeDefine.GOLD, m_data.GetCostValue());
    }

    protected override void registEvent()
    {
        base.registEvent();
        // The new battle clears the screen; a refusal leaves the choice.
        m_retryBtn.OnClick(() => BattleManager.Instance.Restart(m_data.p_battleEnd));
        m_quitBtn.OnClick(DoQuitFunc);
    }

    /// <summary>The back key is not held while the servers are asked for another try.</summary>
    protected override void onClickBackFunc()
    {
        if (!NetWorkManager.Instance.IsWaiting) DoQuitFunc();
    }

    /// <summary>A battle that is over ends when this window has gone.</summary>
    void DoQuitFunc() => Hide();
}
