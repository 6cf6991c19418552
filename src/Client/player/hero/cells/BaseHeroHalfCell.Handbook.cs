namespace Client;

// The card's appearance for heroes that the player does not have.
public sealed partial class BaseHeroHalfCell
{
    const string ShapeShader = "Wox/Unlit/Transparent OnlyColored";

    static readonly Color silhouette = new(53, 52, 79);

    /// <summary>Turns the card and its portrait grey, or back to normal.</summary>
    public void lockPicture(bool islock)
    {
        if (isGrey == islock) return;
        isGrey = islock;
        HeroListManager.Instance.SetHeroStar(bgLoad, islock ? 0 : m_protoData?.star ?? 0);
        if (islock)
        {
            UIUtils.setTextureGray(m_herobgText);
            UIUtils.setTextureGray(m_roleTexture);
            return;
        }
        UIUtils.setTextureNormal(m_herobgText);
        UIUtils.setTextureNormal(m_roleTexture);
        m_roleTexLoad.ShowAs(null);
    }

    /// <summary>Shows the hero as a dark silhouette.</summary>
    public void SetTextureSimpleGray()
    {
        if (string.IsNullOrEmpty(PicturePath()))
        {
            LoggerHelper.Debug($"{m_protoData?.id}\n{Environment.StackTrace}");
            return;
        }
        m_roleTexLoad.ShowAs(ShapeShader);
        m_roleTexture.Color = silhouette;
    }

    /// <summary>Shows the hero's state in the handbook. Must be called after <see cref="SetData"/>.</summary>
    public void textType(HeroGetType type)
    {
        if (m_data is null || m_protoData is null || !Enum.IsDefined(type)) return;
        lockPicture(type != HeroGetType.Awarded);
        if (type != HeroGetType.Awarded) SetTextureSimpleGray();
        if (type != HeroGetType.NotOpen)
        {
            ShowStarsOrAwakenings();
            return;
        }
        UIUtils.setSpGray(m_starline);
        HeroUtil.SetHeroSpColorByStar(m_startypeSp, 0);
        m_nameLb.Color = ColorDefine.NORMALWHITE;
        m_nameLb.Text = Text("COMMON_NONE_PEOPLE_STR");
        m_attrtypeSp.SpriteName = "zhiye_weikaiqi";
        m_startGo.Active = false;
    }
}
