namespace Client;

[Template("CreatRole/ClassButton")]
public sealed partial class CreateRoleClassTypeCell : WoxComponent
{
    const float UnselectedAlpha = 0.5f;

    [Node("chooseBtn")] Node m_chooseSp;
    [Node("chooseBtn/normalsp")] Node m_normalSp;
    [Node("chooseBtn/selectbgsp")] Node m_selectSp;
    [Node("chooseBtn/classSp")] UISprite m_classSp;

    int m_classtype;

    public Func<int, bool>? p_getIsSelected;
    public Action<int>? p_onChooseClassType;

    protected override void onCreated()
    {
        m_classSp.Alpha = UnselectedAlpha;
        m_chooseSp.OnClick(() => p_onChooseClassType?.Invoke(m_classtype));
    }

    public void setData(int classtype)
    {
        m_classtype = classtype;
        initUI();
    }

    public int getData() => m_classtype;

    public void UpdateIsSelected()
    {
        var isSelected = p_getIsSelected?.Invoke(m_classtype) == true;
        (m_normalSp.Active, m_selectSp.Active) = (!isSelected, isSelected);
        m_classSp.Alpha = isSelected ? 1 : UnselectedAlpha;
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    void initUI() { }
}
