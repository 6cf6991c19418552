namespace Client;

static class StageLeaderText
{
    extension(StageLeader)
    {
        /// <summary>Returns the enemies' level as a line for windows that offer the fight. Empty if there are no enemies.</summary>
        public static string LevelText(int outpost) => StageLeader.Of(outpost) is { } leader ? Text("EXPLORE_FOES_STR", leader.level) : "";
    }
}
