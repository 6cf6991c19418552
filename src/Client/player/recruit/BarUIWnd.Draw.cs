using static Shared.BarDefine;

namespace Client;

// Rings the bell after a recruitment and then opens the window for the new heroes.
public sealed partial class BarUIWnd
{
    const float SingleDrawDelay = 1, TenDrawDelay = 1.5f;

    [Node("Middle/singleeffectnode")] Node m_one_effect;
    [Node("Middle/upeffectnode")] Node m_ten_up_effect;
    [Node("Middle/downeffectnode")] Node m_ten_down_effect;

    readonly StepList m_steps = new();
    /// <summary>The new heroes who appear when the animation of the bell has ended.</summary>
    BarDrawSuccessData? m_draw;
    /// <summary>Tokens from recent recruitments that the player has not been told about yet.</summary>
    int p_addbarscore;

    protected override void onDisabled()
    {
        // Shows the newly recruited heroes even if another window covers the tavern, since the screen would otherwise stay blocked.
        if (m_draw is not null) GameStart.Instance.DelayCall(0, FinishDraw);
    }

    void OnListenerReinit()
    {
        // Normally, FinishDraw runs when the closing animation ends. However, initWnd starts the opening animation, which interrupts the closing one.
        // Therefore, FinishDraw must be called first.
        FinishDraw();
        initWnd();
    }

    void OnDrawSuccess(BarDrawSuccessData draw)
    {
        FinishDraw();
        if (!Node.ActiveInHierarchy)
        {
            DoOpenDrawSuccessWnd(draw);
            return;
        }
        m_draw = draw;
        BarManager.Instance.PreloadDoorScene();
        LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        var isOne = draw.p_times_type == SingleDraw;
        foreach (var effect in isOne ? [m_one_effect] : (Node[])[m_ten_up_effect, m_ten_down_effect]) Play(effect);
        m_steps.After(isOne ? SingleDrawDelay : TenDrawDelay, () => m_anim.PlayAndReset("BarUIWnd_chu", FinishDraw));
    }

    static void Play(Node effect)
    {
        effect.Active = true;
        effect.Get<UIEffect>()?.play();
        if (effect.Find("bell") is not { } bell) return;
        bell.GetOrAdd<QorPlayAnimtion>().PlayAndReset("tavernBell");
        SoundManager.Instance.playUIEffectSound(SoundDefine.NEW_BAR_DOOR_BELL_2);
    }

    void FinishDraw()
    {
        if (m_draw is not { } draw) return;
        m_draw = null;
        m_steps.Clear();
        // Restores the window's normal scale, which the closing animation has changed. The animator must be disabled first, or it would keep the
        // enlarged scale and misplace anchored nodes.
        m_anim.setAnimatorEnable(false);
        Node.LocalScale = Vector3.One;
        m_one_effect.Active = m_ten_up_effect.Active = m_ten_down_effect.Active = false;
        LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
        DoOpenDrawSuccessWnd(draw);
    }

    void DoOpenDrawSuccessWnd(BarDrawSuccessData draw)
    {
        p_addbarscore += draw.p_add_bar_score;
        if (draw.p_times_type != SingleDraw)
        {
            PopWindowManager.Instance.open(WndNameDefine.BAR_FIVEDRAW_WND, [draw]);
            return;
        }
        var hero = draw.GetSingleHeroProtoId();
        PopWindowManager.Instance.open(WndNameDefine.BAR_SINGLEDRAW_WND, [new BarDrawSingleData(BarDrawFromType.BARDRAW, hero, draw.GetIsNewProto(hero))]);
    }

    void OnBarDrawCloseSuc()
    {
        OfferGuaranteedHero();
        if (p_addbarscore <= 0) return;
        var tokens = new rw(ResourceTypeDefine.DROP_TYPE_BAR_SCORE, p_addbarscore, 0);
        p_addbarscore = 0;
        ItemManager.Instance.ShowRewards([tokens], (int)RewardGetDefine.RewardGetType.FROM_BARSCORE);
    }
}
