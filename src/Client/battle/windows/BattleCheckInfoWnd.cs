namespace Client;

/// <summary>The pages about a fighter.</summary>
public static class BattleCheckInfoWnd
{
    /// <summary>What is looked at first.</summary>
    public enum BattleCheckInfoWndType { NULL = 0, CD_SKILL = 1, TEXING = 2, ABNORMAL = 3, BUFF = 4 }
}

/// <param name="p_firstchooseparames">The state, or the id of the skill, that is looked at first.</param>
public sealed record BattleCheckInfoWndData(BattleBaseController p_controller, BattleCheckInfoWnd.BattleCheckInfoWndType p_firstchoosetype, object? p_firstchooseparames);
