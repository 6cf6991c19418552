namespace Client;

public sealed partial class HeroListManager
{
    static readonly string[] cards = PathsOf("renwukapai_hui", "renwukapai_lv", "renwukapai_lv", "renwukapai_lan", "renwukapai_zi", "renwukapai_cheng");
    static readonly string[] fullCards = PathsOf("renwukapai_lv_full", "renwukapai_lv_full", "renwukapai_lv_full", "renwukapai_lan_full", "renwukapai_zi_full", "renwukapai_cheng_full");

    /// <summary>
    /// Returns the name of the visual effect that marks a hero's shards when the player has enough of them to get the hero. Its colour depends on the
    /// hero's stars.
    /// </summary>
    public string getChipEffect(int star) => star switch
    {
        3 => "UI_kezhaomu_Blue",
        4 => "UI_kezhaomu_Purple",
        5 => "UI_kezhaomu_Yellow",
        _ => "UI_kezhaomu_Green",
    };

    public void SetHeroStar(SelfLoadTexTure texture, int star) => Load(texture, cards, star);

    /// <summary>Shows the card background of heroes with all breakthroughs.</summary>
    public void SetHeroBreakFullBg(SelfLoadTexTure texture, int star) => Load(texture, fullCards, star);

    public string GetHeroBreakFullEffect(int star) => star switch
    {
        5 => "UI_manjiekapai_Gold",
        4 => "UI_manjiekapai_Purple",
        _ => "UI_manjiekapai_Blue",
    };

    static string[] PathsOf(params string[] names) => Array.ConvertAll(names, PathManager.Instance.getCodeLoadMat);

    static void Load(SelfLoadTexTure texture, string[] paths, int star) => texture.LoadTeatureMat(star >= 0 && star < paths.Length ? paths[star] : "", null);
}
