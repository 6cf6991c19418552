namespace Client;

/// <summary>The widgets of a tab, with their colours and images for a selected tab and for one that is not selected.</summary>
public sealed class IconButtonVo(Node obj)
{
    public Node p_obj = obj;
    public UILabel? p_titleLb;
    public bool p_islabelColor = true;
    public Color p_choseLabelColor = ColorDefine.NORMAL_WHITE;
    public Color p_normalLabelColor = ColorDefine.NORMAL_WHITE;
    public UISprite? p_icon;
    public bool p_isiconColor;
    public Color p_choseIconColor = ColorDefine.ICON_CHOSE;
    public Color p_normalIconColor = ColorDefine.ICON_CHOSE;
    /// <summary>
    /// The sprites whose images change when the tab is selected. <c>p_chosestr</c> and <c>p_unchosestr</c> contain these images in the same order.
    /// </summary>
    public UISprite[]? p_tabsp;
    public string[] p_chosestr = [];
    public string[] p_unchosestr = [];
}

public sealed class WoxIconButton(IconButtonVo data)
{
    public IconButtonVo p_data = data;

    public void setIsSelected(bool isSelected)
    {
        if (p_data.p_islabelColor) p_data.p_titleLb?.Color = isSelected ? p_data.p_choseLabelColor : p_data.p_normalLabelColor;
        if (p_data.p_isiconColor) p_data.p_icon?.Color = isSelected ? p_data.p_choseIconColor : p_data.p_normalIconColor;
        var names = isSelected ? p_data.p_chosestr : p_data.p_unchosestr;
        for (var i = 0; i < p_data.p_tabsp?.Length; i++) p_data.p_tabsp[i].SpriteName = names[i];
    }
}
