/*
 * Shows one activity of the hub's grid and opens it on a click. SetData stores the row that the
 * badge, the id and the click handler read later, so it has to run before them.
 */
namespace Client;

/// <summary>An activity in the hub.</summary>
public sealed partial class ActivityEntryCell : QorBaseCell
{
    [Node("choosewd")] Node m_chooseBtn;
    [Node("choosewd/bg")] UISprite m_iconSp;
    [Node("choosewd/nameLb")] UILabel m_nameLb;
    [Node("choosewd/desLb")] UILabel desLb;
    [Node("choosewd/tips")] Node m_tipsnode;

    activity_protoItem m_data = null!;

    int Id => m_data.Number;

    public override object GetData() => m_data;

    public override object GetDataId() => Id;

    public override void SetData(object data)
    {
        m_data = (activity_protoItem)data;
        // The tutorial finds the cell by its name.
        Node.Name = $"activity_{m_data.id}";
        (m_iconSp.SpriteName, m_nameLb.Text) = (m_data.icon, Text(m_data.name_key));
        // While the activity is locked, a text built from limittime takes the place of the
        // description.
        desLb.Text = ActivityManager.IsLocked(m_data) ? Text("ACTIVELEVEL_STR", m_data.limittime) : Text(m_data.des_key);
        UpdateTips();
    }

    public void UpdateTips() => m_tipsnode.Active = ActivityManager.Instance.GetOneActivityTipsShow(Id);

    protected override void onCreated()
    {
        m_chooseBtn.Add<QorDragScrollView>();
        // Reads m_data at the time of the click, so a cell that was given another row opens the
        // new one.
        m_chooseBtn.OnClick(() => ActivityManager.Instance.OpenActivity(m_data));
    }
}
