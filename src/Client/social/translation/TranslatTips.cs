namespace Client;

/// <summary>A menu for a chat line, with buttons to translate it, to show the original, and to copy it.</summary>
[Template("Chat/TranslateTip")]
public sealed partial class TranslatTips : BaseWnd
{
    public static readonly Vector2 Size = new(236, 176);

    [Node("OpText")] Node m_opTextGo;
    [Node("OpText/TransBtn")] Node m_textTransBtn;
    [Node("OpText/TransBtn/Label")] UILabel m_textTransBtnLb;
    [Node("OpText/CopyBtn")] Node m_textCopyBtn;

    QorBaseCell? m_displayWidget;
    BaseTranslatVo? m_data;
    TranslatTipsType m_type;

    /// <summary>Whether the cell still shows the chat line for which the menu was opened. Lists reuse their cells for different lines.</summary>
    bool IsSameLine => m_type == TranslatTipsType.CHAT_CELL && m_data is not null
        && m_displayWidget.Exists() && m_displayWidget.IsLive && m_displayWidget.GetData() == m_data;

    /// <param name="list">Three elements: the type of the text, the cell that shows it, and the world position of the menu.</param>
    public override void setData(object?[]? list)
    {
        if (list is not [var type, QorBaseCell cell, Vector3 position]) throw new ArgumentException("expected a type, a cell and a position");
        (m_type, m_displayWidget) = ((TranslatTipsType)Convert.ToInt32(type), cell);
        m_hadbackfunc = true;
        m_data = m_type == TranslatTipsType.CHAT_CELL ? cell.GetData() as BaseTranslatVo : null;
        m_opTextGo.LocalPosition = Node.ToLocal(position);
        m_textTransBtnLb.Text = Text(m_data is { p_isShowTranslated: true } ? "COMMON_LANGUAGE_ACTION_RETRANS" : "COMMON_LANGUAGE_ACTION_TRANSLATE");
        m_textTransBtn.OnClick(Translate);
        m_textCopyBtn.OnClick(Copy);
        Node.OnPress(pressed =>
        {
            if (pressed) HideTip();
        });
    }

    void Translate()
    {
        if (IsSameLine && m_data!.p_isShowTranslated) TranslatManager.Instance.redoTranslat(m_data, m_displayWidget!);
        else if (IsSameLine) TranslatManager.Instance.translat(m_data!, m_displayWidget!);
        HideTip();
    }

    void Copy()
    {
        if (IsSameLine) JavaBridge.TryCall("copyTextToClipboard", out _, m_data!.content);
        HideTip();
    }

    protected override void onClickBackFunc() => HideTip();

    static void HideTip() => PopWindowManager.Instance.hide(WndNameDefine.TRANSLATE_TIPS, false);
}
