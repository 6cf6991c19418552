/*
 * Holds the vocabulary that SettingData and SettingManager share: preference keys, default volumes
 * and the enums whose numbers are stored. The key texts and enum numbers are a storage format, so
 * changing one makes values already saved on a device unreadable or gives them another meaning.
 * Some keys are used as they stand, while others get a role ID appended first.
 */
namespace Client;

/// <summary>The values of the settings, and the keys under which this device stores them.</summary>
public static partial class SettingDefine
{
    public const string EFFECT_SOUND_KEY = "effectsoundkey";
    public const string PERFORMANCE_KEY = "performancekey";
    public const string BG_SOUND_KEY = "bgsoundkey";
    public const string PHYFILL_KEY = "phyfillkey";
    public const string PHYGET_KEY = "phygetkey";
    public const string AUTOBATTLE_KEY = "autobattlekey";
    public const string BATTLESPEED_KEY = "battlespeedkey";
    /// <summary>
    /// The stored text differs from the constant's name, so search for both when tracing this
    /// value.
    /// </summary>
    public const string BATTLEHEADSHOW_KEY = "battleshowkey";
    public const string FIELDGUIDEOPEN_KEY = "fieldguideopenkey";
    /// <summary>
    /// Shares its key with SoundDefine, so both names refer to the same stored music volume.
    /// </summary>
    public const string SOUNDVOICE1 = SoundDefine.MusicKey;
    public const string SOUNDVOICE2 = "soundvoice2";
    public const string SOUNDVOICE3 = "soundvoice3";
    public const string SOUNDLAN = "soundlan";
    public const string LOAD_KEY = "loadkey";
    /// <summary>
    /// Only a prefix: the role ID and the fight's ID follow, as in "guidefightkey42_3" for role 42
    /// and fight 3.
    /// </summary>
    public const string GUIDE_FIGH_KEY = "guidefightkey";
    public const string IS_NEW_GUIDE_SCENARIO_OVER = "newguidescenarioover";
    public const string ROBOT_SHOWGOT = "RobotShowChoose";
    public const string UNIONSKILL = "unionskill";
    public const string UNIONSKILLMOVE = "unionskillmove";
    public const string SHOWMODEOR = "showmodeorpic";
    public const string BREAKTHROUGH = "breakthrough";
    public const string SHOWBATTLEHERO = "showbattlehero";
    public const string WEAKSTATE = "heroweakstate";
    public const string WEAKCHOOSESTATE = "heroweakchoosestate";
    public const string NOTICESHOW = "noticeshow";
    /// <summary>
    /// Holds a date as text, whereas NOTICESHOW holds the player's choice as 1 or 2.
    /// </summary>
    public const string NOTICESHOWTIME = "noticeshowtime";
    public const string ZOMBIEFRIEND = "zombiefriend";
    public const string BATTLECHOOSESKILL = "battlechooseskill";
    public const string BATTLECHOOSESKILLAUTO = "battlechooseskillauto";
    public const string ZOMBIE_ALERT_TIME = "zombiealerttime";
    public const string ZOMBIE_PREPARE_TIME = "zombiepreparetime";
    public const string ZOMBIE_BOSS_TIME = "zombiebosstime";
    public const string FIRSTCARD_SHOW_STR = "firstchargedialog";
    /// <summary>1 once the player has accepted the terms on this device.</summary>
    public const string TERMTITLE = "TERMTITLE_PREFABS";
    public const string GRAPHICS_QUALITY = "graphicsquality";
    public const string LOAD_TEX_FILE_PATH = "texturetemp/";

    /// <summary>A sound counts as switched on if its volume is above this value.</summary>
    public const float SettingSoundOpenValue = 0.01f;
    public const float SettingSoundOrigionValue = SoundDefine.DefaultVolume;
    /// <summary>
    /// Used while no volume is stored. It lies above SettingSoundOpenValue, so voices start
    /// switched on.
    /// </summary>
    public const float SettingVioceSoundOrigionValue = 0.5f;
    public const float SettingEffectSoundOrigionValue = 0.5f;

    public const string OPENPATH = "sz_kaiguan_kaiqi";
    public const string CLOTHPATH = "sz_kaiguan_guanbi";

    /// <summary>
    /// These numbers are stored. Neither is 0, so a stored 0 matches no member and the reader must
    /// choose a default.
    /// </summary>
    public enum SettingOpenTag { OPEN = 1, CLOSE = 2 }

    public enum SettingLoadState { LOADING = 1, NOLOADING = 2 }

    /// <summary>The types of reminders on phones.</summary>
    public enum NotifKey { TREAT = 1, RESOURCE = 2, PHYSICAL = 3, SALLY = 4, ROBOT = 5, BUILD = 6, API_PUSH = 7 }
}
