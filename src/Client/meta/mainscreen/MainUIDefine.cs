namespace Client;

public static class MainUIDefine
{
    // The names of the badges on the main screen. Names without a button are ignored.
    public const string SHOPTIP = "ShopTip";
    public const string PACKETBTN = "PacketBtnTip";
    public const string EMAILTITLE = "EmailTitleTip";
    public const string FIRSTCHARGE = "FirstChargeTip";
    public const string AHIEVEMENT = "AchieveTips";
    public const string FIGHTTIP = "FightTips";
    public const string GUILDTIP = "GuildTips";
    public const string HEROTIP = "HeroTips";
    public const string RECRUITTIP = "RecruitTips";
    public const string FRIENDTIP = "FriendTips";
    public const string CHALLENGEENTRANCETIP = "ChallengeEntranceTips";
    public const string BUILDTIP = "BuildTips";
    public const string MONTHCARDTips = "MonthCardTips";
    public const string ACTIVITYTIP = "ActivityTip";
    public const string ZOMBIETIP = "ZombieTip";
    public const string ZOMBIEFRIENDTIP = "ZombieFriendTip";
    public const string VISITTIP = "VisitTip";

    /// <summary>Passed to <see cref="IMainUI.UpdateBtnVisible"/> to update both buttons of the siege.</summary>
    public const string ZOMBIE_BTN = "ZombieBtn";

    public enum MainUIShowType
    {
        NORMAL = 1,
        /// <summary>Hides the buttons while something else, such as a building's window, needs all clicks.</summary>
        WITHOUT_TOUCHAREA = 2,
    }
}
