/*
 * Numbers the kinds of leaderboard. Values are cast to and from the type numbers in messages, so
 * they must not be renumbered.
 */
namespace Client;

public static class RankDefine
{
    /// <summary>What players are ranked by.</summary>
    public enum RankType
    {
        MIRROR = 1, ACHIEVE_POINT = 2, BE_LIKED_TIMES = 3, COLLECT_RATE = 4,
        /// <summary>
        /// PlaceWnd and PlaceCell treat every value from RANK_TYPE_EXPEDITION_EASY upwards as an
        /// expedition.
        /// </summary>
        RANK_TYPE_EXPEDITION_EASY = 5, RANK_TYPE_EXPEDITION_HARD = 6, RANK_TYPE_EXPEDITION_HELL = 7, RANK_TYPE_EXPEDITION_PURGATORY = 8, RANK_TYPE_EXPEDITION_DOOMSDAY = 9,
    }
}
