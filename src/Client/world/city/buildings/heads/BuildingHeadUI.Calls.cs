using static Shared.BuildingDefine;

namespace Client;

// The speech bubbles for a building's main function, and what happens when the player clicks them.
public sealed partial class BuildingHeadUI
{
    // The background sprites of speech bubbles: for work that is finished, and for something that the player can start.
    const string ReadyBubble = "qipao2", OfferBubble = "qipao3";

    bool CanShowBubble => m_data.GetIsHaveFunc() && !m_hadcheckfunc;

    /// <summary>Returns the urgent speech bubble, which is shown instead of the one for a possible upgrade. Null if there is none.</summary>
    (string Bubble, string Icon)? GetUrgentBubble() => (BuildingType)m_data.p_type switch
    {
        BuildingType.FACTORY when CanShowBubble && BuildManager.Instance.BuildComplete() => (ReadyBubble, "jianzhu_wanchengzhizhao"),
        BuildingType.BARGE when m_data.GetIsHaveFunc() && AutoBenefitManager.Instance.IsBoathouseFull => (ReadyBubble, "jianzhu_shouqu"),
        BuildingType.MIRROR when CanShowBubble && MirrorManager.Instance.GetIsShowTip() => (OfferBubble, "jianzhu_tishiPVP"),
        _ => null,
    };

    /// <summary>
    /// Returns the speech bubble to show if there is neither an urgent one nor one for a possible upgrade. Null if the building has no such bubble.
    /// Visitors only see the speech bubbles of fields and trees.
    /// </summary>
    (string Bubble, string Icon)? GetBubble() => (BuildingType)m_data.p_type switch
    {
        BuildingType.FACTORY when IsAtHome && CanShowBubble && BuildManager.Instance.CanBuildBestItem() => (OfferBubble, "jianzhu_kejianzu"),
        BuildingType.TREATMENT when IsAtHome && CanShowBubble && TreatManager.Instance.HaveTreatHero() => (OfferBubble, "jianzhu_keziliao"),
        BuildingType.FARM => FarmLandManager.Instance.GetIsNeedShowFarmFunc(m_data.p_id) switch
        {
            FarmLandDefine.FarmFuncShow.GAIN => (ReadyBubble, "jianzhu_shouqu"),
            FarmLandDefine.FarmFuncShow.PEST => (ReadyBubble, "jianzhu_chongzi"),
            FarmLandDefine.FarmFuncShow.STEAL => (ReadyBubble, "jianzhu_touqu"),
            _ => null,
        },
        BuildingType.WISHPOOL when IsAtHome && m_data.GetIsHaveFunc() && WishPoolManager.Instance.GetIsFree() => (ReadyBubble, "jianzhu_xuyuan"),
        _ when m_data.GetIsFruitTree() && FruitTreeManager.Instance.GetIsNeedShowFruitFunc(m_data.p_id) != FarmLandDefine.FruitFuncShow.NULL =>
            (ReadyBubble, IsAtHome ? "jianzhu_shouqu" : "jianzhu_touqu"),
        _ => null,
    };

    Node SetBubble((string Bubble, string Icon) call)
    {
        (m_funcBtn.SpriteName, m_funcSp.SpriteName) = call;
        return m_funcnode;
    }

    void OnBubbleClick()
    {
        m_hadcheckfunc = true;
        switch ((BuildingType)m_data.p_type)
        {
            case BuildingType.FACTORY: OpenFactory(); break;
            case BuildingType.TREATMENT: BuildingUI.OpenTreatment(); break;
            case BuildingType.MIRROR: MirrorManager.Instance.OpenMirrorListWnd(); break;
            case BuildingType.BARGE: AutoBenefitManager.Instance.OpenRiverWindow(); break;
            case BuildingType.FARM: Open(WndNameDefine.FARMLAND_WND, m_data); break;
            case BuildingType.WISHPOOL: Open(WndNameDefine.WISH_POOL_WND, IsAtHome); break;
            case BuildingType.FLAPPYBIRD: Open(WndNameDefine.FLAPPYBIRD_WND); break;
            case BuildingType.FALLMAN: Open(WndNameDefine.FALLMAN_WND); break;
            default:
                if (m_data.GetIsFruitTree()) BuildingUI.PickFruit();
                break;
        }
        UpdateTagUI();
    }

    static void OpenFactory()
    {
        if (!BuildManager.Instance.BuildComplete()) BuildManager.Instance.OpenBuildContral();
        else if (BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingType.FACTORY) is { } works) Open(WndNameDefine.BUILDLIST_WND, works.p_id);
    }

    static void Open(string window, params object?[] list) => PopWindowManager.Instance.OpenOrNotify(window, list);
}
