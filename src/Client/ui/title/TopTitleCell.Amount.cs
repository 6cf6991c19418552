using System.Collections;
using System.Globalization;
using static Client.ResourceTypeDefine;

namespace Client;

// The amount: how it reads, and how it changes.
public sealed partial class TopTitleCell
{
    const int MostSteps = 10;
    const float Beat = 0.05f;
    const float FlashInterval = 0.2f, ShortFlash = 0.6f, RollFlash = 0.8f;

    static readonly Color green = new(0, 255, 0);

    /// <summary>The amount that was last shown for good.</summary>
    long m_lastvalue;
    Routine? roll;

    /// <summary>Shows what the player owns now. A number that still rolls stops.</summary>
    public void SetResValue()
    {
        StopRoutine(roll);
        InitResValue(IsHeroCount ? HeroListManager.Instance.getAllHeroData().Count : ItemUtil.getItemNum(m_restype), true);
    }

    void InitResValue(long resvalue, bool needrecordlast)
    {
        m_resLb.Text = m_restype switch
        {
            HERO_PACKET_CAPACITY_RES_ID => OfLimit(resvalue, MainCharManager.Instance.getAttrValueInt32(Attribute)),
            PHYSICAL => OfLimit(resvalue, ItemUtil.GetResMaxLimit(PHYSICAL)),
            _ => resvalue.ToString(CultureInfo.InvariantCulture),
        };
        if (needrecordlast) m_lastvalue = resvalue;
    }

    static string OfLimit(long amount, long limit) => LanguageManager.Instance.getLanStr("COMMON_FENHAO_STR", amount, limit);

    void FlashAndRefresh()
    {
        Flash(ShortFlash);
        SetResValue();
    }

    void Flash(float duration) => UIUtils.setUILableFlashGreen(m_resLb, green, FlashInterval, duration);

    void resChange(int key, object? old, object? value, object?[] parames)
    {
        var gain = Convert.ToInt64(value, CultureInfo.InvariantCulture) - Convert.ToInt64(old, CultureInfo.InvariantCulture);
        if (IsHeroCount) SetResValue();
        else if (gain <= 0 || !Node.ActiveInHierarchy) FlashAndRefresh();
        else DelayCall(FlyWordManager.Instance.getFlyIconTime(), () => ShowGain((int)Math.Min(gain, MostSteps)));
    }

    /// <summary>The flying icons have arrived.</summary>
    void ShowGain(int times)
    {
        if (times < 2) FlashAndRefresh();
        else
        {
            StopRoutine(roll);
            roll = StartRoutine(numChange(times));
        }
        StartRoutine(tweenScaleHandler(times));
    }

    /// <summary>Counts up from the old amount in equal steps. The last one reads the amount anew: it may have changed again.</summary>
    IEnumerator numChange(int times)
    {
        Flash(RollFlash);
        var shown = m_lastvalue;
        var now = ItemUtil.getItemNum(m_restype);
        var step = (now - shown) / times;
        for (var i = 0; i < times; i++)
        {
            if (shown < now) InitResValue(shown, false);
            shown += step;
            yield return new Wait(Beat);
        }
        roll = null;
        SetResValue();
    }

    IEnumerator tweenScaleHandler(int times)
    {
        for (; times >= 1; times--)
        {
            FlyWordManager.Pulse(Node);
            SoundManager.Instance.playUIEffectSound("add_resource.mp3");
            yield return new Wait(Beat);
        }
    }
}
