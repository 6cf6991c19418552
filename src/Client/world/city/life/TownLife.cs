namespace Client;

/// <summary>Decorative life in the town: people in the streets and birds above the roofs.</summary>
public sealed class TownLife : Component
{
    const int PeoplePerQualityLevel = 2, BirdCount = 3, FirstSeed = 60;

    /// <summary>The point around which the birds circle.</summary>
    static readonly Vector3 birdCenter = new(1, 0, 1);

    readonly Node people = new("People"), birds = new("Birds");

    protected override void OnCreate()
    {
        people.SetParent(Node);
        birds.SetParent(Node);
        for (var i = 0; i < PeoplePerQualityLevel * GamePerformance.Instance.m_Level; i++)
        {
            var isSweeper = i % 3 == 2;
            var walker = new Node("walker", people);
            Figure.Build(walker, FigureFactory.Civilian(FirstSeed + i, isSweeper ? "broom" : ""));
            walker.Get<BoxCollider>()?.Destroy();
            walker.Add(new TownWalker { IdleActions = isSweeper ? ["sweep"] : ["look", "wave"] });
        }
        for (var i = 0; i < BirdCount; i++) new Node("bird", birds).Add(new TownBird { Middle = birdCenter, Number = i });
    }

    /// <summary>Hides the people while the town editor is open, since they would be in the way, and while there are zombies in the town.</summary>
    protected override void OnUpdate()
    {
        var isQuiet = !BuildingCityManager.Instance.GetIsInBuildingEditor() && !BuildingCityManager.Instance.HasZombies;
        if (people.Active != isQuiet) people.Active = isQuiet;
    }
}
