namespace Client.Tests.Battle;

public sealed class FormationTests : BattleFixture
{
    const string Points = "Prefabs/Scenes/BaseBattlePoints/BaseBattlePoints.prefab";
    /// <summary>The width of the health bar above a fighter, divided by the fighter's distance from the camera.</summary>
    const float Bar = 0.07f;

    /// <summary>Seen from the battle's camera, fighters must not hide each other, so that the player can see and tap each of them.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Four_fighters_are_at_least_a_health_bar_apart(int team)
    {
        var eye = GameTemplates.Shared.Find(Points)!.Create().Child(BattleCamera.Fight);
        float[] columns = [.. Enumerable.Range(1, 4).Select(position => eye.ToLocal(BattleFormation.PositionOf(team, position).toVector3())).Select(static seen => seen.X / seen.Z).Order()];
        Assert.All(columns.Zip(columns[1..]), static pair => Assert.InRange(pair.Second - pair.First, Bar, 1));
    }
}
