namespace Client;

/// <summary>Creates a role for an account that has none on the selected server.</summary>
public sealed partial class CreateRoleManager : BaseManager<CreateRoleManager>
{
    public CreateRoleManager() => regist<CreateRoleWnd>(WndNameDefine.CREATE_ROLE);

    CreateRoleWnd? m_createRoleWnd => PopWindowManager.Instance.getWndByname(WndNameDefine.CREATE_ROLE) as CreateRoleWnd;

    /// <summary>The hero class that is selected when the window opens.</summary>
    public static int FirstOpenClass => class_proto.Instance._table
        .Where(row => row.isopen != 0).Select(row => row.Number).DefaultIfEmpty(1).Min();

    public void showCreateRoleScene(int classtype, string randomname)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, [SceneDefine.SCENE_ID_CREATEROLE]);
        PopWindowManager.Instance.hide(WndNameDefine.LOGINBG, false);
        PopWindowManager.Instance.hideAll();
        PopWindowManager.Instance.open(WndNameDefine.CREATE_ROLE, [classtype, randomname]);
        LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE, [SceneDefine.SCENE_ID_CREATEROLE]);
    }

    public void recv_random_create_role_s2c(random_create_role_s2c msg) => m_createRoleWnd?.setRandomName(msg.classtype, msg.name);

    public void recv_create_role_failed_s2c(create_role_failed_s2c msg) => m_createRoleWnd?.onReveCreateRoleFailed(msg.errno);

    public void recv_create_role_succese_s2c(create_role_succese_s2c msg) => oncreateSuccese(msg.roleid);

    /// <summary>Joins the game with the new role. The window stays open until the game is ready, because the screen behind it is black.</summary>
    public void oncreateSuccese(long RoleId)
    {
        BrindleSDK.tapjoy_track_event("account generate");
        MarlSDK.track_event("af_complete_registration", "");
        LoginManager.Instance.joinGame(RoleId);
    }
}
