/*
 * Builds a grid of topic cells from the list passed to setData, and hands the chosen topic to the
 * current platform as a request. Clicking a cell leads to ClickCell, which either submits at once
 * or swaps the grid for a form with time fields and, for one topic, a description. The form's
 * button submits only when EnteredTime accepts the fields. Both ways end in Submit, which also
 * closes the window. SetFrame must have run before the first Show, because it finds the title
 * label that Show writes to.
 */
namespace Client;

/// <summary>
/// Sends a request to customer service. For some topics, the player must first enter when the problem occurred, and may have to describe it.
/// </summary>
public sealed partial class CustomerServerWnd : BaseWnd
{
    const int Columns = 2, Width = 280, Height = 68, Left = -130, Top = 36;

    [Node("TitleLb")] UILabel m_titleinfoLb;
    [Node("ListNode")] Node m_listNode;
    [Node("ListNode/Cell")] Node m_listcell;
    [Node("InfoNode")] Node m_infoNode;
    [Node("InfoNode/DescribeNode")] Node m_describeNode;
    [Node("InfoNode/DescribeNode/Input")] UIInput m_describeInput;
    [Node("InfoNode/SubmitBtn")] Node m_submitBtn;
    [Node("InfoNode/TimeNode")] Node m_TimeNode;
    [Node("InfoNode/TimeNode/desLb")] UILabel m_timedesLb;
    /// <summary>The input fields for month, day, hour and minute.</summary>
    [Node("InfoNode/TimeNode/Input{0..3}")] UIInput[] m_timevalueLbs;

    IReadOnlyList<CustomerData> m_data = [];
    UILabel m_titleLb = null!;

    public override void SetFrame(Template template) => m_titleLb = AddNamedFrame(template, "").Child("shownode/titleLb").Get<UILabel>()!;

    public override void setData(object?[]? list)
    {
        // Only a list that starts with topics replaces m_data; with null or anything else, the
        // earlier topics, at first none, remain.
        if (list is [IReadOnlyList<CustomerData> topics, ..]) m_data = topics;
        base.setData(list);
    }

    protected override void init()
    {
        m_listcell.Active = false;
        var now = DateTime.Now;
        // Zip pairs by position, so the fields must be in the order month, day, hour, minute,
        // which EnteredTime also relies on.
        foreach (var (input, value) in m_timevalueLbs.Zip([now.Month, now.Day, now.Hour, now.Minute])) input.Value = $"{value}";
    }

    protected override void initWnd()
    {
        // Clears the cells of an earlier call but keeps the hidden one that is cloned below. The
        // array keeps the loop independent of changes to the children.
        foreach (var old in m_listNode.Children.Where(node => node != m_listcell).ToArray()) old.Destroy();
        for (var i = 0; i < m_data.Count; i++)
        {
            var node = m_listcell.Clone(m_listNode);
            // Fills the rows from the left: cell 3 is in column 1 of row 1, at x = -130 + 280 =
            // 150 and y = 36 - 68 = -32.
            node.LocalPosition = new Vector3(Left + i % Columns * Width, Top - i / Columns * Height, 0);
            node.Active = true;
            var cell = node.Add<CustomerCell>();
            cell.RegesFunc(ClickCell);
            cell.SetData(m_data[i]);
        }
        Show(m_listNode, "SETTING_C_SERVICE_STR", "CUSTOMSERVER_TITLE_STR");
    }

    void ClickCell(CustomerType type)
    {
        if (type is not (CustomerType.Customer_1 or CustomerType.Customer_3))
        {
            Submit(type, null, "");
            return;
        }
        var isDescribed = type == CustomerType.Customer_3;
        Show(m_infoNode, "CUSTOMSERVER_TOPTITLE_STR", isDescribed ? "CUSTOMSERVER_TYPE3_STR" : "CUSTOMSERVER_TYPE1_STR");
        m_describeNode.Active = isDescribed;
        m_TimeNode.LocalPosition = new Vector3(0, isDescribed ? -9 : 26, 0);
        m_timedesLb.Text = Text(isDescribed ? "CUSTOMSERVER_BUY_STR" : "CUSTOMSERVER_HAPPEN_STR");
        m_submitBtn.OnClick(() =>
        {
            if (EnteredTime() is { } time) Submit(type, time, isDescribed ? m_describeInput.Value : "");
            else Notify("CUSTOMSERVER_TIMEOUT_STR");
        });
    }

    /// <summary>The time that the player has entered, in the current year. Null if it is not a valid time.</summary>
    DateTime? EnteredTime()
    {
        // Text that is not a whole number becomes -1, which the exact parse below rejects, just as
        // it rejects month 2 with day 30. Going through int also drops leading zeros and spaces.
        var values = m_timevalueLbs.Select(static input => int.TryParse(input.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : -1);
        var written = string.Join(' ', values.Prepend(ServerDataTimeManager.Instance.getCurrentYear()));
        return DateTime.TryParseExact(written, "yyyy M d H m", CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : null;
    }

    void Submit(CustomerType type, DateTime? time, string description)
    {
        PlatformManager.Instance.CurPlatform.SubmitCustomerServer((int)type, time, description);
        realCloseWndSelfAll();
    }

    void Show(Node page, string title, string heading)
    {
        (m_listNode.Active, m_infoNode.Active) = (page == m_listNode, page == m_infoNode);
        m_titleLb.Text = Text(title);
        m_titleinfoLb.Text = Text(heading);
    }
}

[Template("Setting/CustomerServerWnd", "ListNode/Cell")]
public sealed partial class CustomerCell : NewQorBaseCell<CustomerData>
{
    [Node("bg")] Node m_bg;
    [Node("bg/Label")] UILabel m_desLb;

    Action<CustomerType>? m_clickAction;

    public void RegesFunc(Action<CustomerType> callback) => m_clickAction = callback;

    public override object? GetDataId() => m_data?.m_type;

    protected override void initCell() => m_desLb.Text = Text(m_data.m_desstring);

    protected override void registEvent() => m_bg.OnClick(() => m_clickAction?.Invoke(m_data.m_type));
}

/// <summary>
/// Submit passes these numbers to the platform, so renumbering the topics changes what is sent.
/// </summary>
public enum CustomerType { Customer_1 = 1, Customer_2 = 2, Customer_3 = 3, Customer_4 = 4, Customer_5 = 5 }

public sealed class CustomerData(CustomerType type, string desstring)
{
    public CustomerType m_type = type;
    public string m_desstring = desstring;
}
