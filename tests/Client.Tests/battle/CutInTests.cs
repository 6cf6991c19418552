using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>Tests the full-screen animation of a hero's strongest skill.</summary>
public sealed class CutInTests : WindowFixture
{
    const int Ember = 40201;

    int endCount, skill;

    [Fact]
    public void Missing_voice_does_not_delay_the_battle()
    {
        var template = (Template)Assets.getResourceDirectly("Prefabs/UI/Battle/BattleShow/BattleSkillTip.prefab")!;
        var cutIn = template.Create(UIManager.Instance.uiEffectLayer).Add<BattleHeroSkillShowAction>();
        Show();
        Assets.IsHoldingBack = true;
        RunSeconds(1);
        Assert.Equal(0, endCount);
        // Texts above the fighters must be hidden during the animation, since they would cover the hero's face.
        var words = UIManager.Instance.battleFlyLayer!.Get<UIPanel>()!;
        Assert.Equal(0, words.Alpha);
        RunSeconds(5);
        Assert.Equal((1, false, 1f), (endCount, cutIn.Node.Active, words.Alpha));

        // The first animation's voice finishes loading while the second animation is already playing. The second animation must continue.
        Show();
        RunSeconds(1);
        Assets.Deliver();
        World.Run(2);
        Assert.Equal(1, endCount);

        // The animation at the start of a round hides the texts, too. In this test, it ends before the hero's animation does. The texts must stay
        // hidden until both animations have ended.
        Show();
        new Node("round", UIManager.Instance.uiEffectLayer).Add<BattleWordHider>().Node.Active = false;
        Assert.Equal(0, words.Alpha);
        RunSeconds(6);
        Assert.Equal(1, words.Alpha);

        void Show()
        {
            var hero = BaseData.OfHero(Ember, 30);
            hero.init(ATTR_CLOTH_DISPLAYID, servant_hero_proto.Instance.Find($"{Ember}")!.resId);
            cutIn.showHeroSkillTip(++skill, hero, () => endCount++);
        }
    }
}
