/*
 * Receives the server's messages about the player's profile and passes them on. Lists of portraits
 * and frames live in m_frameData and titles in m_titleData; init, add and delete messages update
 * them, and the getters read from them. Change messages instead raise an event with the new ID and
 * show a text. Error messages all end in ShowError.
 */
namespace Client;

// The player's name, portrait, frame and title.
public sealed partial class SettingManager
{
    readonly FrameData m_frameData = new();
    readonly TitleData m_titleData = new();

    /// <summary>Whether the player has already used the free name change.</summary>
    public bool getIsHadModifyName() => m_name_gender_modify_tag == 1;

    /// <summary>
    /// Overwrites the value that the role's initial attributes supplied. A 1 makes
    /// getIsHadModifyName return true.
    /// </summary>
    public void recv_name_gender_modify_tag_update_s2c(name_gender_modify_tag_update_s2c msg) => m_name_gender_modify_tag = msg.name_gender_modify_tag;

    /// <summary>
    /// Only closes the window; the new name is not taken from this message.
    /// </summary>
    public void recv_modify_name_gender_success_s2c(modify_name_gender_success_s2c msg) =>
        PopWindowManager.Instance.hide(WndNameDefine.CHANGE_NAME_WND_NAME, false);

    public void recv_signature_modify_success_s2c(signature_modify_success_s2c msg) { }

    public void recv_giftcard_errno_s2c(giftcard_errno_s2c msg) => ShowError(msg.errno);

    public void recv_giftcard_rewards_s2c(giftcard_rewards_s2c msg) =>
        ItemManager.Instance.OpenRewards(msg.rewards, (int)RewardGetDefine.RewardGetType.FROM_GIFT_CODE);

    public List<TitleVo> GetTitleList() => m_titleData.GetTitleList();
    /// <summary>
    /// Can return null, so callers must handle an ID that has no entry.
    /// </summary>
    public TitleVo? GetTitleWithId(int title) => m_titleData.GetTitleWithId(title);

    /// <summary>
    /// Relies on title IDs being positive: 0 means that there is no new title.
    /// </summary>
    public bool HasNewTitle => m_titleData.getNewTitle() > 0;

    /// <summary>If the player has received a new title while offline, shows it.</summary>
    public void OpenNewTitle()
    {
        // The pattern tests the ID and binds it to title in one step, so getNewTitle is called
        // once and nothing opens for 0.
        if (m_titleData.getNewTitle() is > 0 and var title) PopWindowManager.Instance.open(WndNameDefine.FRAMENITEM_WND, [ItemRow.Item(title, 0)]);
    }

    public void recv_title_error_s2c(title_error_s2c msg) => ShowError(msg.errno);
    public void recv_title_init_s2c(title_init_s2c msg) => m_titleData.init(msg.list, msg.new_titles);
    public void recv_title_add_s2c(title_add_s2c msg) => m_titleData.add(msg.data);
    public void recv_title_delete_s2c(title_delete_s2c msg) => m_titleData.delete(msg.title);
    /// <summary>
    /// Leaves m_titleData as it is: the list of titles does not change when another one is worn.
    /// </summary>
    public void recv_title_change_s2c(title_change_s2c msg) => PublishWornChange(Event.TITLE_CHANGE, msg.title, "TITLE_CHANGE_SUC");

    public List<FrameVo> getIconList() => m_frameData.getIconList();
    public List<FrameVo> getFrameList() => m_frameData.getFrameList();
    public FrameVo? getIconbyId(int id) => m_frameData.getIconDataById(id);
    public FrameVo? getFrameById(int id) => m_frameData.getFrameDataById(id);

    public void recv_icon_error_s2c(icon_error_s2c msg) => ShowError(msg.errno);
    public void recv_icon_init_s2c(icon_init_s2c msg) => m_frameData.initIconData(msg.list);
    public void recv_icon_add_s2c(icon_add_s2c msg) => m_frameData.addIconData(msg.data);
    public void recv_icon_delete_s2c(icon_delete_s2c msg) => m_frameData.deleteIcon(msg.icon);
    public void recv_icon_change_s2c(icon_change_s2c msg) => PublishWornChange(Event.CHANEGICON, msg.icon, "ICON_CHANGE_SUC");

    public void recv_frame_error_s2c(frame_error_s2c msg) => ShowError(msg.errno);
    public void recv_frame_init_s2c(frame_init_s2c msg) => m_frameData.initFrameData(msg.list);
    public void recv_frame_add_s2c(frame_add_s2c msg) => m_frameData.addFrameData(msg.data);
    public void recv_frame_delete_s2c(frame_delete_s2c msg) => m_frameData.deleteFrameData(msg.frame);
    public void recv_frame_change_s2c(frame_change_s2c msg) => PublishWornChange(Event.CHANGEFRAME, msg.frame, "FRAME_CHANGE_SUC");

    /// <summary>
    /// Shared by title, portrait and frame. Whatever displays the worn item must listen to the
    /// event, since nothing is stored here.
    /// </summary>
    static void PublishWornChange(PublishedEvent<int> change, int id, string text)
    {
        change.Publish(id);
        Notify(text);
    }

    static void ShowError(int errno) => FlyWordManager.Instance.showSystemError(errno, true);
}
