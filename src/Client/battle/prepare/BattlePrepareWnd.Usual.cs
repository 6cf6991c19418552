namespace Client;

// The initial line-up: the last one of the game mode, or else the best heroes who can fight.
public partial class BattlePrepareWnd
{
    void _AddAutoChooseHero()
    {
        var (heroes, mode) = (pool.Sort(m_data.GetAllHeroDatas()), m_data.Mode);
        Choose(mode.Guests, needorder: false);
        BattleheroStatusVo?[] last = [.. mode.LastTeam.Where(static id => id != 0).Select(id => GetBattleheroStatusVo(heroes, id))];
        Choose(last.OfType<BattleheroStatusVo>(), needorder: false);
        // Replaces heroes who are away, so that the remaining ones are not sent alone. The position of a fallen hero stays empty.
        var places = last.Count(hero => hero?.GetIsDead() != true || GetIsChooseHero(hero));
        if (m_hadchoosedheros.Count < Math.Max(1, places) && mode.FillsUp) Choose(heroes.Where(static hero => !hero.GetIsDead()), needorder: true, m_hadchoosedheros.Count == 0 ? 0 : places);
    }

    /// <param name="max">0 for as many as the battle allows.</param>
    void Choose(IEnumerable<BattleheroStatusVo> heroes, bool needorder, int max = 0)
    {
        foreach (var hero in heroes)
        {
            if (m_hadchoosedheros.Count >= (max > 0 ? Math.Min(max, MaxHeroes) : MaxHeroes)) break;
            if (!GetIsChooseHero(hero)) OnChooseCellData(hero, fromclickUI: false, auto: true, needorder);
        }
    }
}
