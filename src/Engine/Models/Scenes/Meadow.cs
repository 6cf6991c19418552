namespace Engine;

/// <summary>
/// Clumps of grass and flowers on the free parts of an area, such as the ground between buildings. If the free parts change, plants that still have
/// space keep their positions.
/// </summary>
public static class Meadow
{
    /// <param name="scene">The scene whose plants (<see cref="SceneRecipe.Scatter"/>) cover the meadow. Their minimum spacing is ignored.</param>
    /// <param name="isFree">Whether something can grow at x and z.</param>
    public static Mesh Build(string scene, int seed, Func<Vector2, bool> isFree)
    {
        var (plants, dice) = (new List<(Mesh, Matrix4x4)>(), new Dice(seed, 11));
        foreach (var scatter in ArtBook.Shared.Scenes[scene].Scatter) AddPlants(plants, scatter, ref dice, isFree);
        return MeshBuilder.Merge(scene, plants);
    }

    static void AddPlants(List<(Mesh, Matrix4x4)> plants, SceneScatter scatter, ref Dice dice, Func<Vector2, bool> isFree)
    {
        var clumps = scatter.PickClumpCenters(ref dice);
        for (var i = 0; i < scatter.Count; i++)
        {
            // Generates the same number of random numbers for each plant, even if the plant has no space. Otherwise, all following plants would
            // change.
            var kit = dice.Pick(scatter.Kits);
            var size = dice.Within(scatter.Size);
            var yaw = dice.Next() * MathF.Tau;
            var position = scatter.PickPosition(clumps, ref dice);
            var colors = new List<(string, Color)>();
            foreach (var (slot, choice) in scatter.Colors) colors.Add((slot, dice.Pick(choice)));
            if (!isFree(position)) continue;
            plants.Add((Prop.Mesh(kit, [.. colors]), Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(yaw) * Matrix4x4.CreateTranslation(position.X, 0, position.Y)));
        }
    }
}
