namespace Client;

/// <summary>The hero who greets the player on the main screen. Nobody does yet.</summary>
public sealed partial class BoardGirlManager : BaseManager<BoardGirlManager>
{
    public BaseData? getBoardGirlData() => null;

    public bool IsBoardGirl(BaseData hero) => getBoardGirlData()?.getValueInt64(AttrKeyDefine.ATTR_ID) == hero.getValueInt64(AttrKeyDefine.ATTR_ID);
}
