/*
 * Checks the entered code when the exchange button is clicked: an empty one only brings up a
 * notice, and anything else goes to SettingManager as a gift card request.
 */
namespace Client;

/// <summary>Redeems gift codes.</summary>
public sealed partial class CDKExchangeWnd : BaseWnd
{
    [Node("actionnode/shownode/cdknode/cdkInput")] UIInput m_cdkInput;
    [Node("actionnode/shownode/Bottom/exchangeBtn")] Node m_exchangeBtn;

    public override void SetFrame(Template template) => AddFrame(template, "EXCHANGE_STR");

    protected override void registEvent() => m_exchangeBtn.OnClick(onExChange);

    void onExChange()
    {
        var code = m_cdkInput.PlainText();
        if (code.Length == 0) Notify("EXCHANGE_INPUT_EMPTY_TIP_STR");
        else SettingManager.Instance.send_giftcard_get_c2s(code);
    }
}
