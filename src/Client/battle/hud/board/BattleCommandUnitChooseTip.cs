namespace Client;

/// <summary>A line below the chosen beads, with an arrow at each end where more beads can be added. Only scripts use this.</summary>
public sealed class BattleCommandUnitChooseTip : WoxComponent
{
    const int ROW_DIS = 6;
    const int CellWidth = BattleCommandUnitSetWnd.UNIT_CELL_WIDTH, HalfCell = CellWidth / 2;

    public Func<int, bool> p_getIsCanConnectToIndex = static _ => false;
    public Func<int, Vector3> p_getPosByIndex = BattleCommandUnitSetWnd.GetUnitCellPos;

    public void SetData(int leftindex, int rightindex)
    {
        Node.Active = leftindex >= 0 && rightindex >= 0;
        if (!Node.Active) return;
        Show("rightrow", p_getIsCanConnectToIndex(rightindex + 1), p_getPosByIndex(rightindex).X - HalfCell - ROW_DIS);
        Show("leftrow", p_getIsCanConnectToIndex(leftindex - 1), p_getPosByIndex(leftindex).X + HalfCell + ROW_DIS);
        Show("xianxp", true, p_getPosByIndex(leftindex).X + HalfCell);
        Node.Child("xianxp").Get<UISprite>()!.Width = CellWidth * (rightindex - leftindex + 1);
    }

    void Show(string name, bool shown, float x)
    {
        var node = Node.Child(name);
        node.Active = shown;
        node.LocalPosition = node.LocalPosition with { X = x };
    }
}
