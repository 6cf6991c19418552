/*
 * Shows one account's name in a list and, when the name is clicked, passes that account to
 * LoginManager. A cell without data shows an empty name and ignores clicks.
 */
namespace Client;

[Template("Login/Login_main", "con/login_login/account/accounthistory/Cell")]
public sealed partial class AccountCell : NewQorBaseCell<AccountData>
{
    [Node("account")] UILabel m_name;

    protected override void onCreated()
    {
        m_name.Node.Add<QorDragScrollView>();
        m_name.Node.OnClick(onClickName);
    }

    protected override void initCell() => m_name.Text = m_data?.account ?? "";

    public override object? GetDataId() => m_data?.account;

    void onClickName()
    {
        if (m_data is not null) LoginManager.Instance.selectAccount(m_data.account);
    }
}
