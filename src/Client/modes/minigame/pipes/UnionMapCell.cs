/*
 * Draws a plate from clones of one line sprite and turns it by 60 degrees per tap. A tap turns the
 * node and advances roateindex, then calls the owner, which recolours the pipes and tests for a
 * win. Both rotations must stay in step, because the connection tests use only roateindex while
 * the player sees only the node.
 */
namespace Client;

/// <summary>A plate with pipes. A tap turns it.</summary>
[Template("MiniGame/UnionMapCell")]
public sealed partial class UnionMapCell : NewQorBaseCell<MapPointData>
{
    const int SixthTurnDegrees = 60;

    [Node] Node PointNode;
    [Node] Node line;

    readonly UISprite?[] m_connectList = new UISprite?[MapPointData.LINECOUNT];
    Action<int>? m_MoveAction;
    Func<MapPoint, bool>? m_testConnectFunc;
    bool m_gameStart;

    public void UpdateGameState(bool state) => m_gameStart = state;
    public void SetAction(Action<int> callback) => m_MoveAction = callback;
    public void SetFunc(Func<MapPoint, bool> callback) => m_testConnectFunc = callback;

    public override void init() => line.Active = false;

    protected override void registEvent() => Node.OnClick(ClickItem);

    protected override void initCell()
    {
        for (var side = 0; side < MapPointData.LINECOUNT; side++)
        {
            if (m_data.m_allPoint[side] != 1) continue;
            var pipe = line.Clone(PointNode);
            pipe.Active = true;
            // The line sprite as drawn stands for side 1, so side 0 is turned by -60 degrees and
            // side 3 by 120.
            Turn(pipe, side - 1);
            m_connectList[side] = pipe.Get<UISprite>();
        }
        // The upper bound is exclusive, so a plate that does not start in the right orientation is
        // turned by 1 to 5 steps.
        m_data.roateindex = m_data.isnormal ? 0 : GameUtils.getRandom(1, MapPointData.LINECOUNT);
        Turn(Node, -m_data.roateindex);
    }

    static void Turn(Node node, int sixths) => node.LocalRotation *= Angles.ToRotation(new Vector3(0, 0, SixthTurnDegrees * sixths));

    void ClickItem()
    {
        if (!m_gameStart) return;
        SoundManager.Instance.playUIEffectSound("UI_game_zhuanpan.mp3");
        Turn(Node, -1);
        FinishFunc();
    }

    void FinishFunc()
    {
        m_data.UpdateRotate();
        m_MoveAction?.Invoke(m_data.index);
    }

    /// <summary>Whether every pipe end in this cell meets a pipe in a neighbouring cell.</summary>
    public bool Allconnect() => m_data is null || Enumerable.Range(0, MapPointData.LINECOUNT).Where(m_data.IsConnect).All(IsConnected);

    /// <summary>
    /// A pipe end without a neighbour on its side counts as not connected, and so does every end
    /// while no test callback is set.
    /// </summary>
    bool IsConnected(int side) => m_data.m_allConect.Find(relation => relation.myindex == side) is { } relation && m_testConnectFunc?.Invoke(relation) == true;

    public void UpdateLockSp()
    {
        for (var side = 0; side < MapPointData.LINECOUNT; side++)
        {
            // Sprites are stored by side of the unrotated plate, so the board direction is
            // converted first: with roateindex 2, direction 5 is side 1. The entry exists, since
            // IsConnect has found a pipe there.
            if (m_data.IsConnect(side)) m_connectList[m_data.getMyIndex(side)]!.SpriteName = IsConnected(side) ? "liantong" : "butong";
        }
    }
}
