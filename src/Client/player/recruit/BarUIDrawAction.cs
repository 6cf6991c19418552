namespace Client;

/// <summary>A button that recruits one or ten heroes. It stays enabled even if the player cannot pay.</summary>
[Template("Bar/DrawAction")]
public sealed partial class BarUIDrawAction : WoxComponent
{
    [Node("DrawBtn")] Node m_drawBtn;
    [Node("DrawBtn/BtnLb")] UILabel m_drawBtnLb;
    [Node("DrawBtn/Cost")] Node m_costform;

    public Action<byte>? p_onchooseFunc;

    public void SetData(byte drawtimes)
    {
        m_drawBtn.OnClick(() => p_onchooseFunc?.Invoke(drawtimes));
        m_drawBtnLb.Text = Text("BAR_DRAW_TIMES_STR", drawtimes);
        m_costform.GetOrAdd<DrawCost>().Show(drawtimes);
    }
}
