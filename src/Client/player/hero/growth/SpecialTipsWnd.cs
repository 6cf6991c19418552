/*
 * Takes the pending hero and specialities from HeroUpManager as soon as the window gets its
 * arguments, and draws them in initWnd. A click on the hero's picture goes to CloseWnd, which
 * passes the same data on to the window for choosing.
 */
namespace Client;

/// <summary>Reminds the player to choose a hero's speciality, and then opens the window for choosing it.</summary>
public sealed partial class SpecialTipsWnd : BaseWnd
{
    [Node("herobgSp")] UISprite m_herobgSp;
    [Node("herobgSp/heroSp")] UISprite m_heroSp;

    [Node("specials/{0..2}")] Node[] slots;

    const int SlotWidth = 98;

    chooseSpecialData m_data;

    public override void SetFrame(Template frame) => AddFrame(frame, "TAB_SPECIALITY_STR");

    protected override void OnArguments() => m_data = HeroUpManager.Instance.getSpecialData();

    protected override void registEvent() => m_herobgSp.Node.OnClick(() => CloseWnd(true));

    protected override void initWnd()
    {
        // Without hero data, nothing is drawn, but CloseWnd can still open the next window because
        // it needs only m_data.
        if (HeroListManager.Instance.getHeroDataById(m_data.heroid) is not { } hero) return;
        ItemUtil.setHeroBgSp(m_herobgSp, HeroUtil.Row(hero)?.star ?? 0);
        HeroUtil.setHeroIconSp(m_heroSp, hero.getValueInt32(ATTR_PROTOID));
        ShowSpecialities();
    }

    /// <summary>Shows the specialities that the player can choose from.</summary>
    void ShowSpecialities()
    {
        var count = Math.Min(m_data.speciallist.Length, slots.Length);
        foreach (var (i, slot) in slots.Index())
        {
            slot.Active = i < count;
            if (!slot.Active || SpecialitySkills.At(m_data.speciallist[i], 1) is not { } skill) continue;
            // Positions count from 1, and the number of specialities is passed instead of the
            // number of slots, so that two specialities are laid out as a pair.
            slot.LocalPosition = new(UIUtils.GetCellPosByMiddle(SlotWidth, i + 1, count), 0, 0);
            (slot.Child("iconSp").Get<UISprite>()!.SpriteName, slot.Child("nameLb").Get<UILabel>()!.Text) = (skill.m_skill_icon, skill.m_skillname);
        }
    }

    public override void CloseWnd(bool formclickcloseBtn)
    {
        base.CloseWnd(formclickcloseBtn);
        // A hero ID of 0 means that there is nobody to choose for, so the window just closes.
        if (m_data.heroid != 0) PopWindowManager.Instance.open(WndNameDefine.CHOSESPECIAL_WND, [m_data.heroid, m_data.speciallist]);
    }
}
