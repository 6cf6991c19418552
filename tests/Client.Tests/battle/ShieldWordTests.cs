using Client.Tests.Entity;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public sealed class ShieldWordTests : FigureFixture
{
    const int Shield = 114, MonsterAttack = 10201;

    [Theory]
    [InlineData(50)]
    [InlineData(900_000)]
    public void Shield_shows_the_same_words_whether_it_holds_or_breaks(long attack)
    {
        var words = FlyWordManager.Instance.p_newbattleFly;
        words.start();
        Stand([Fighter(1, false, [5010101])], Fighter(1, true, [MonsterAttack], (ATTR_ATTACK, attack), (ATTR_HIT, 1_000_000)));
        var (hero, monster) = (Core.getCreatureById(1)!, Core.getCreatureById(101)!);
        hero.addSpellReflectEffect(SpellReflectType.ADD_BUFF, Shield, hero, 1);
        for (var step = 0; step < 10; step++) Step(Core);
        Core.pushJoinCommand(new BattleActionCommand(monster, monster.getSkill(MonsterAttack).p_skillProto, null));
        HashSet<string> texts = [];
        for (var frame = 0; frame < 150; frame++)
        {
            Step(Core);
            World.Step();
            texts.UnionWith(words.VisibleTexts.SelectMany(static word => word.Node.GetAll<UILabel>()).Select(static label => label.Text));
        }
        Assert.Contains("Shielded", texts);
    }
}
