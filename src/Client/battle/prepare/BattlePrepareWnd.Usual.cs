namespace Client;

// The line-up that the player finds when the window opens: the last one of the mode, else the best who can stand.
public partial class BattlePrepareWnd
{
    void _AddAutoChooseHero()
    {
        var (heroes, mode) = (SortedHeroes(), m_data.Mode);
        Choose(mode.Guests, needorder: false);
        Choose(mode.LastTeam.Select(id => GetBattleheroStatusVo(heroes, id)).OfType<BattleheroStatusVo>(), needorder: false);
        if (m_hadchoosedheros.Count == 0 && mode.FillsUp) Choose(heroes.Where(static hero => !hero.GetIsDead()), needorder: true);
    }

    void Choose(IEnumerable<BattleheroStatusVo> heroes, bool needorder)
    {
        foreach (var hero in heroes)
        {
            if (m_hadchoosedheros.Count >= MostHeroes) break;
            if (!GetIsChooseHero(hero)) OnChooseCellData(hero, fromclickUI: false, auto: true, needorder);
        }
    }
}
