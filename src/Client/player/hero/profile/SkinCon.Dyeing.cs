namespace Client;

public sealed partial class SkinCon
{
    [Node("ColorNode/ChooseNode/changenode/costbgsp/costitemsp")] UISprite m_costitemSp;
    [Node("ColorNode/ChooseNode/changenode/costbgsp/costgoldsp")] Node m_costgoldSp;
    [Node("ColorNode/ChooseNode/changenode/costbgsp/costLb")] PriceLabel m_costLb;

    static int DyeItemId => GameUtils.getCommanValue(CommonValueDefine.COMMON_TINT_COST_ITEM);
    static int Price => GameUtils.getCommanValue(CommonValueDefine.COMMON_TINT_COST_GOLD);
    static bool HasDye => ItemUtil.getItemNum(DyeItemId) > 0;

    /// <summary>Shows the cost of a new palette: a dye, or gold if the player has none.</summary>
    void InitCost()
    {
        (m_costitemSp.Node.Active, m_costgoldSp.Active) = (HasDye, !HasDye);
        var (resource, cost) = HasDye ? (DyeItemId, 1) : (ResourceTypeDefine.GOLD, Price);
        m_costLb.Show(resource, cost, Text("COMMON_NUMS_STR", cost));
    }

    void onClickSubmit()
    {
        hero_tint[] tints = [.. from part in m_colorchoose.Keys let pick = ChosenColourOf(part) where pick is not null select new hero_tint((byte)part, pick.first, pick.second, pick.third)];
        if (tints.Length == 0) Notify("SKIN_CANNOTTINCT_STR");
        else HeroInfoManager.Instance.send_hero_tint_c2s(HeroId, tints);
    }

    void onClickRevert()
    {
        if (WarnIfNothingUnlocked()) return;
        m_colorchoose.Clear();
        OnColorChange();
    }

    void onClickInit() => ConfirmAndSend("SKIN_BODY_REVERT_TIP", HeroInfoManager.Instance.send_hero_tint_reset_c2s);

    void onClickChange()
    {
        if (WarnIfNothingUnlocked()) return;
        if (m_colorchoose.Count > 0) ConfirmAndSend("SKIN_REFRESH_TIP_STR", HeroInfoManager.Instance.send_hero_tint_change_range_c2s);
        else ConfirmAndSend("SKIN_REFRESH_COST_TIP_STR", HeroInfoManager.Instance.send_hero_tint_change_range_c2s,
            $"{(HasDye ? 1 : Price)} {ItemUtil.getItemName(HasDye ? DyeItemId : ResourceTypeDefine.GOLD)}");
    }

    void ConfirmAndSend(string question, Action<long> send, params object?[] args)
    {
        var hero = HeroId;
        DialogManager.Instance.showDialog(Text(question, args), _ => send(hero));
    }

    void OnTintsRangeChange()
    {
        m_colorchoose.Clear();
        InitSkinUI();
        OnColorChange();
    }

    /// <summary>Discards the unsaved colours and updates the window. The model updates itself when the hero's attributes change.</summary>
    void OnTintChange()
    {
        m_colorchoose.Clear();
        InitSkinUI();
        ShowPartColours();
    }
}
