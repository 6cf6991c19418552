namespace Client;

static class CampPortrait
{
    public static void ShowRandomHero(Node picture, IEnumerable<BattleheroStatusVo> team)
    {
        BaseData[] heroes = [.. team.Select(static hero => hero.p_herodata).OfType<BaseData>()];
        picture.Active = heroes.Length > 0;
        if (heroes.Length > 0) Show(picture, heroes[GameUtils.getRandom(heroes.Length - 1)]);
    }

    static void Show(Node picture, BaseData hero)
    {
        if (model_config.Instance.FindById(HeroUtil.getHeroResId(hero)) is not { } model) return;
        BattleHeroSkillShowAction.Place(picture, model.battleResult_off);
        picture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getHeroMat(model.role_path), null);
    }
}
