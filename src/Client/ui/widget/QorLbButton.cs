namespace Client;

/// <summary>A tab with a background and a caption. Both look different while the tab is selected.</summary>
/// <param name="selectname">The background's sprite while the tab is selected. If it is empty, the selected tab becomes brighter instead.</param>
public sealed class QorLbButton(UIButton tabBtn, UILabel? tabBtnLb, string selectname, string normalname) : ITabButton
{
    static readonly Color unselectedColor = new(114, 114, 114);

    public UIButton p_tabBtn { get; } = tabBtn;
    public UILabel? p_tabBtnLb = tabBtnLb;
    public string p_selectpath = selectname;
    public string p_normalpath = normalname;

    public void setIsSelected(bool isSelected)
    {
        var plate = isSelected ? p_selectpath : p_normalpath;
        if (plate.Length > 0) p_tabBtn.NormalSprite = plate;
        else p_tabBtn.DefaultColor = isSelected ? Color.White : unselectedColor;
        if (!isSelected) p_tabBtn.IsEnabled = true;
        p_tabBtnLb?.Color = isSelected ? ColorDefine.LeftTab2SelectColor : ColorDefine.LeftTab2NormalColor;
    }
}
