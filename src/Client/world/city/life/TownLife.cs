using System.Numerics;

namespace Client;

/// <summary>What the town has besides buildings and heroes: people on their way, and birds above the roofs.</summary>
public sealed class TownLife : Component
{
    const int PeopleForLevel = 2, Birds = 3, FirstSeed = 60;

    /// <summary>From which the birds' way counts.</summary>
    static readonly Vector3 middle = new(1, 0, 1);

    readonly Node people = new("People"), birds = new("Birds");

    protected override void OnCreate()
    {
        people.SetParent(Node);
        birds.SetParent(Node);
        for (var i = 0; i < PeopleForLevel * GamePerformance.Instance.m_Level; i++)
        {
            var isSweeper = i % 3 == 2;
            var walker = new Node("walker", people);
            Figure.Build(walker, FigureFactory.Folk(FirstSeed + i, isSweeper ? "broom" : ""));
            walker.Get<BoxCollider>()?.Destroy();
            walker.Add(new TownWalker { Doings = isSweeper ? ["sweep"] : ["look", "wave"] });
        }
        for (var i = 0; i < Birds; i++) new Node("bird", birds).Add(new TownBird { Middle = middle, Number = i });
    }

    /// <summary>Nobody is in the way of whoever builds, and nobody is out while the dead are.</summary>
    protected override void OnUpdate()
    {
        var isQuiet = !BuildingCityManager.Instance.GetIsInBuildingEditor() && !BuildingCityManager.Instance.HasZombies;
        if (people.Active != isQuiet) people.Active = isQuiet;
    }
}
