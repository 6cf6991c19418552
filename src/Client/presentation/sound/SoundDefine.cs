/*
 * Names sound files by purpose, chooses the sounds for buildings and supplies the volume for the
 * first music. The constants are plain text: nothing here loads a file or checks that it exists,
 * so a wrong name shows up only when a sound is requested. Sounds for selecting a building come
 * from building_proto, with a fixed fallback, while those for removing one come straight from the
 * constants. The class keeps no state, and the initial volume is read from the preferences on each
 * access.
 */
namespace Client;

/// <summary>
/// The names are compile-time constants, so an assembly that uses one holds its own copy of the
/// text. After a change, each such assembly must be rebuilt, or it goes on asking for the old file.
/// </summary>
public static class SoundDefine
{
    /// <summary>
    /// This name and the next two have no extension, while all the later file names end in .mp3.
    /// Code that builds a path from these constants must not assume one form.
    /// </summary>
    public const string BATTLE_MISS_SOUND = "miss";
    public const string BATTLE_CALL_SOUND = "zhaohuan";
    public const string BATTLE_ABSORT_SOUND = "damage_absorb";
    /// <summary>
    /// SoundManager keeps asset clips named "click" or "back" after use, as listed in its
    /// cacheUIEffectSound. If this constant or BACKSOUND moves to a file with another name, that
    /// list must change too, or the clip is released after use and loaded again.
    /// </summary>
    public const string CLICKSOUND = "click.mp3";
    public const string CLICKMAPSOUND = "click.mp3";
    public const string BACKSOUND = "back.mp3";
    public const string CLICK_OK = "click_ok.mp3";
    public const string CLICK_CANCEL = "click_cancel.mp3";
    public const string EXP_LOOP = "exp_loop.mp3";
    public const string EXP_LVUP = "exp_lvup.mp3";
    public const string EQUIP_ENCHANCE = "hammer.mp3";
    public const string EQUIP_ENCHANCE_SUCCESE = "hammerSuccess.mp3";
    public const string POWERUP = "powerup.mp3";
    public const string SKILL_STUDY = "learn_skill.mp3";
    public const string BATTLE_WIN = "win.mp3";
    public const string BATTLE_LOSE = "lose.mp3";
    public const string WAR_BUTTON = "warbutton.mp3";
    public const string ITEM_SHOW = "show.mp3";
    public const string HERO_SHOW = "cheers.mp3";
    public const string LEVELUP = "levelup.mp3";
    public const string BUY_SUCCESS = "buy_success.mp3";
    public const string EQUIP_ON = "equip_on.mp3";
    public const string RECEIVEGOLD = "receivegold.mp3";
    public const string JIUGUANNV = "jiuguan_nv.mp3";
    public const string BATTLE_WIN_01 = "win01.mp3";
    public const string BATTLE_LOSE_01 = "lose01.mp3";
    public const string FENJIE = "fenjie.mp3";
    public const string ENTER_GAME = "enter_game.mp3";
    public const string ROTATE_CELL = "rotate_cell.mp3";
    public const string OPT_FAILED = "opt_failed.mp3";
    public const string OPEN_WND = "open_wnd.mp3";
    public const string POP_UI = "pop_ui.mp3";
    public const string POP_UI_CLOSE = "pop_ui_close.mp3";
    public const string REWARD_ITEMS = "reward_items.mp3";
    public const string CHAT_CLICK = "chat_click.mp3";
    public const string NEW_BAR_PRE1_RECRUIT = "chouka_pre_1.mp3";
    public const string NEW_BAR_PRE2_RECRUIT = "chouka_pre_2.mp3";
    public const string NEW_BAR_DOOR_BELL_1 = "doorbell_1.mp3";
    public const string NEW_BAR_DOOR_BELL_2 = "doorbell_2.mp3";
    public const string NEW_BAR_DOOR_BELL_3 = "doorbell_3.mp3";
    public const string NEW_BAR_R_RECRUIT = "chouka_R.mp3";
    public const string NEW_BAR_SSR_RECRUIT = "chouka_SSR.mp3";
    public const string BAR_STAR = "bar_star.mp3";
    public const string ADD_RESOURCE = "add_resource.mp3";
    public const string BUY_COIN = "buy_coin.mp3";
    public const string BUY_ENERGY = "buy_energy.mp3";
    public const string SCROLL_CELL_SOUND = "scroll.mp3";
    public const string ERROR_NOTICE_SOUND = "error_notice.mp3";
    public const string NORMAL_NOTICE_SOUND = "notice.mp3";
    public const string TAB_CHANGE_SOUND = "tab.mp3";
    public const string PROGRESS_BAR_SOUND = "xp_gain.mp3";
    public const string PROMOTE_SOUND = "grade_up.mp3";
    public const string WND_HEIGHT_OPEN_SOUND = "window_open.mp3";
    public const string WND_HEIGHT_CLOSE_SOUND = "window_close.mp3";
    public const string BATTLE_START_CLICK = "battle_start.mp3";
    public const string BATTLE_START = "start.mp3";
    public const string BOSS_WARNING = "bosswarning.mp3";
    public const string BUILD_CAMP_CLICK = "camp.mp3";
    public const string BUILD_CAR_CLICK = "car.mp3";
    public const string BUILD_HOSPITAL_CLICK = "hospital.mp3";
    public const string BUILD_WORKSHOP_CLICK = "workshop.mp3";
    public const string BUILD_TRAINING_CLICK = "training.mp3";
    public const string BUILD_TREE_CLICK = "tree.mp3";
    /// <summary>
    /// DefaultBuildingSound repeats this file name as separate text, so changing it here does not
    /// change the fallback for buildings.
    /// </summary>
    public const string BUILD_STONE_CLICK = "stone.mp3";
    public const string BUILD_CAIJIZHAN_CLICK = "ui_caijizhan.mp3";
    public const string BUILD_START_BUILDING = "build.mp3";
    /// <summary>
    /// Uses the same file as POWERUP. Replacing the file changes both sounds, while editing this
    /// constant changes only this one.
    /// </summary>
    public const string BUILD_BUILDING_FIN = "powerup.mp3";
    public const string BUILD_FALL_SOUND = "buildingdown.mp3";
    /// <summary>
    /// The start and the end of a removal share one file, here and for stones below. Each has its
    /// own constant, so one can change without the other.
    /// </summary>
    public const string BUILD_REMOVE_TREE_START = "cuttrees.mp3";
    public const string BUILD_REMOVE_TREE_FIN = "cuttrees.mp3";
    /// <summary>
    /// GetBuildingStartRemovingSound returns this for all building types, so a new value affects
    /// more than stones.
    /// </summary>
    public const string BUILD_REMOVE_STONE_START = "breakstone.mp3";
    public const string BUILD_REMOVE_STONE_FIN = "breakstone.mp3";
    public const string BATTLE_CHOOSE_UNIT_SOUND = "ui_down.mp3";
    public const string BATTLE_REMOVE_UNIT_SOUND = "ui_remove.mp3";
    public const string BATTLE_SKILL_3_SOUND = "ui_dazhao_slide.mp3";
    public const string BATTLE_CLICK_PLOT = "storyclick.mp3";
    public const string SOUND_FOOTSTEP = "sound_footstep.mp3";
    public const string SOUND_HERO_LEVELUP = "ui_lvup.mp3";
    public const string SOUND_HERO_HEAL = "heal.mp3";
    public const string SOUND_BAOXIANG = "ui_baoxiang.mp3";
    public const string BUILD_COMPLETE = "ui_zhizaojiesuo.mp3";
    public const string BUILD_CHOOSEEQUIP = "ui_zhuangbeixuanze.mp3";
    public const string ROBOT_UPLEVEL = "ui_zhuangbeishengji.mp3";
    public const string SOUND_DRAW_NORMAL = "ui_lianchouR.mp3";
    public const string SOUND_DRAW_SPECIAL = "ui_lianchouSSR.mp3";
    public const string SOUND_CHOOSE_TARGET = "dianxuanrenwu.mp3";
    public const string SOUND_FIND_TEZHI = "faxiansangshi.mp3";
    public const string SOUND_SAOMIAO_TEZHI = "saomiaobianyi.mp3";
    public const string SOUND_BATTLE_ITEM_EFFECT_TEZHI = "daojushengxiao.mp3";
    public const string SOUND_ACHIEVE_FIN = "chengjiuwancheng.mp3";
    public const string SOUND_START_MAKE = "kaishizhizao.mp3";
    /// <summary>
    /// This name and the next repeat the files of ROBOT_UPLEVEL and BUILD_CHOOSEEQUIP. To change
    /// the sound everywhere, edit both constants of a pair.
    /// </summary>
    public const string SOUND_FIN_MAKE_MAKE = "ui_zhuangbeishengji.mp3";
    public const string SOUND_CHOOSE_EQUIP_MAKE = "ui_zhuangbeixuanze.mp3";
    /// <summary>
    /// Several names from here on contain capitals. Keep their exact spelling, because SoundManager
    /// finds kept clips by path in a dictionary that distinguishes case.
    /// </summary>
    public const string SOUND_PVP_REWARDS = "PVP_rewards.mp3";
    public const string SOUND_PVP_UPGRADE = "PVP_upgrade.mp3";
    public const string SOUND_PVP_HIGHESTGRADE = "PVP_highestgrade.mp3";
    public const string SOUND_SALLY_SUC = "UI_chujichenggong.mp3";
    public const string SOUND_SALLY_FAIL = "UI_chujishibai.mp3";
    public const string SOUND_JOINT_PRE_IN = "hetijilihui.mp3";
    public const string SOUND_FAVOR_UP = "ui_haogan.mp3";
    /// <summary>
    /// Shares its file with OPEN_WND.
    /// </summary>
    public const string SOUND_SECRETARY = "open_wnd.mp3";
    public const string SOUND_CLEAN_CLICK = "UI_qinglixuanze.mp3";
    public const string SOUND_FLOOR_CHOOSE = "UI_pudiban.mp3";
    public const string SOUND_FLOOR_SURE_CLICK = "UI_dibanqueren.mp3";
    public const string SOUND_CIRCUIT_EQUP = "UI_xinpiananzhuang.mp3";
    public const string SOUND_BOXRANGE = "UI_game_zhizhen.mp3";
    public const string SOUND_BOXERROR = "UI_game_wrong.mp3";
    public const string SOUND_BOXRIGHT = "UI_game_right.mp3";
    public const string SOUND_GAMEWIN = "UI_game_win.mp3";
    public const string SOUND_GAMELOSE = "UI_game_lose.mp3";
    public const string SOUND_STONEGAIN = "UI_game_shiqu.mp3";
    public const string SOUND_STONEBACK = "UI_game_beji.mp3";
    public const string SOUND_STONEDEFANCE = "UI_game_hudun.mp3";
    public const string SOUND_STONEEXPLODE = "UI_game_zhadan.mp3";
    public const string SOUND_UNIONCHANGE = "UI_game_zhuanpan.mp3";
    public const string SOUND_MINIGAME = "BGM_MiniGame_01.mp3";
    public const string SOUND_BUILDING_CLEANUP = "Jianzhu_qingliwancheng.mp3";
    public const string SOUND_BUILDING_BROKEN = "Jianzhu_broken.mp3";
    public const string SOUND_BUILDING_REMOVE = "Jianzhu_chaichu.mp3";
    public const string SOUND_ZOMBIE_APPEAR = "zombie_appear.mp3";
    public const string SOUND_ZOMBIE_CLEAR = "zombie_clear.mp3";
    public const string SOUND_WISH_POOL = "UI_xuyuan.mp3";
    public const string SOUND_AMULETLEVELUP = "UI_jiqiren_shengji.mp3";
    public const string SOUND_AMULETREFORM = "UI_jiqiren_gaizao.mp3";
    public const string SOUND_UI_EFFECT_SET = "test_effectsound.mp3";
    public const string SOUND_ROLE_EFFECT_SET = "test_rolesound.mp3";
    public const string LOGIN_SOUND = "BGM_OP.mp3";

    /// <summary>The key and the default value of the player's music volume in the preferences.</summary>
    internal const string MusicKey = "soundvoice1";
    /// <summary>
    /// Applies when the preferences hold no value under MusicKey. The first music then plays at 0.8
    /// * 0.5 = 0.4.
    /// </summary>
    internal const float DefaultVolume = 0.5f;

    /// <summary>
    /// The music volume before the data tables are loaded. These tables contain a factor that reduces the volume of all later music. The same factor
    /// is used here, so that the first music is not louder.
    /// </summary>
    internal static float InitialMusicVolume => 0.8f * Preferences.GetFloat(MusicKey, DefaultVolume);

    /// <summary>
    /// Must name a real sound, because GetBuildingChooseSound returns it without a further check.
    /// </summary>
    const string DefaultBuildingSound = "stone.mp3";

    /// <summary>
    /// Returns the table's click_sound unchanged if it holds a name, so "car.mp3" gives "car.mp3".
    /// An unknown building type, a null, an empty text and "0" all give "stone.mp3". SoundManager
    /// treats "0" as silence, but here it selects the default, so a table entry of "0" does not
    /// make a building silent.
    /// </summary>
    public static string GetBuildingChooseSound(int buildingtype) =>
        building_proto.Instance.FindById(buildingtype)?.click_sound is { } sound and not ("" or "0") ? sound : DefaultBuildingSound;

    /// <summary>
    /// Reads no table, so it works for unknown types and before the tables are loaded. The result
    /// is "breakstone.mp3" whatever the type.
    /// </summary>
    public static string GetBuildingStartRemovingSound(int buildingtype) => BUILD_REMOVE_STONE_START;
    /// <summary>
    /// Scripts call this by name and signature, so keep both when changing it. It has its own
    /// constant, so the sound for the end of a removal can differ from the one for the start.
    /// </summary>
    [ForScripts] public static string GetBuildingStartRemoveFinSound(int buildingtype) => BUILD_REMOVE_STONE_FIN;
}
