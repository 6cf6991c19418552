using System.Reflection;

namespace Client.Tests.Battle;

public class EffectCoverTests
{
    /// <summary>Fails for each type of effect that has no case in a class derived from <see cref="BattleEffectCases"/>.</summary>
    [Fact]
    public void Every_kind_of_effect_is_shown_in_a_battle()
    {
        var shown = BattleEffectCases.All.Select(static line => line[0]).ToHashSet();
        var missing = typeof(BattleBaseEffect).Assembly.GetTypes().Where(type => !type.IsAbstract)
            .Where(type => type.GetCustomAttribute<EffectKindAttribute>() is { } kind && !shown.Contains(kind.Type)).Select(type => type.Name);
        Assert.Empty(missing);
    }
}
