namespace Client;

/// <summary>A duel, fought by copies: whom the player does not choose stays out.</summary>
sealed class MirrorBattle(MirrorManager arena) : BattleMode
{
    public override IEnumerable<long> LastTeam => arena.GetBattleArray();
    public override bool FillsUp => false;
    public override bool HasCopies => true;

    /// <summary>The arena may still stand below the line-up, even over the field of the last duel.</summary>
    public override void Back(Action close)
    {
        if (PopWindowManager.Instance.isOpen(WndNameDefine.MIRROR_WND)) close();
        else base.Back(close);
    }

    public override void Home(BattleReturn way)
    {
        if (way.Type == BattleManager.BattleType.TEST_MIRROR) arena.BackTestFormBattle();
        else arena.BackFormBattle(way is { IsWon: true, IsOwn: true });
    }
}
