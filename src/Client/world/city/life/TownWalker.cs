namespace Client;

/// <summary>
/// Lets a person walk through the town. The person goes from one free position to the next, and plays a short animation at each of them.
/// </summary>
sealed class TownWalker : Component
{
    const string Idle = "idle", Stroll = "stroll";
    const float WalkSpeed = 0.8f, TurnFraction = 0.2f;
    const float MinPauseSeconds = 2, MaxPauseSeconds = 5;
    /// <summary>The minimum distance of a destination from heroes and from other people, in tiles. On the way, half of it is enough.</summary>
    const float MinDistance = 1.1f;
    const float PathCheckStep = 0.25f, ShoulderOffset = 0.15f;
    const int MaxTries = 6, MinWalkDistance = 3, MaxWalkDistance = 8;
    /// <summary>People appear on tiles whose x and y are both in this range.</summary>
    const int FirstTile = 62, LastTile = 82;

    Animator animator = null!;
    Vector3 destination;
    float remainingPause;
    bool isWalking, hasAppeared;

    public required string[] IdleActions { get; init; }

    protected override void OnCreate()
    {
        animator = Node.Get<Animator>()!;
        animator.Set = "camp";
        Node.LocalScale = Vector3.Zero;
    }

    protected override void OnUpdate()
    {
        if (!hasAppeared) Appear();
        else if (isWalking) Walk();
        else if ((remainingPause -= World.Clock.Delta) <= 0) StartWalking();
    }

    /// <summary>Places the person at a random position if this position is free. Otherwise, the next frame tries another position.</summary>
    void Appear()
    {
        var tile = new Vector2Int(World.Random.Next(FirstTile, LastTile), World.Random.Next(FirstTile, LastTile));
        var position = BuildingCityManager.Instance.GetBuildingTilePosToWorldPos(tile, new(1, 1));
        if (!BuildingCityManager.Instance.IsWalkable(position) || IsTaken(position)) return;
        hasAppeared = true;
        Node.Position = position;
        Node.LocalScale = Vector3.One;
        remainingPause = World.Random.NextSingle() * MinPauseSeconds;
    }

    /// <summary>Starts walking to a random free position. If a few tries find no such position, waits for a second.</summary>
    void StartWalking()
    {
        remainingPause = 1;
        for (var i = 0; i < MaxTries && !isWalking; i++)
        {
            var (sin, cos) = MathF.SinCos(World.Random.NextSingle() * MathF.Tau);
            destination = Node.Position + new Vector3(sin, 0, cos) * World.Random.Next(MinWalkDistance, MaxWalkDistance);
            isWalking = CanWalkTo(destination) && !IsTaken(destination);
        }
        if (isWalking) animator.CrossFade(Stroll);
    }

    static IEnumerable<Vector3> Heroes =>
        BuildingCityManager.Instance.p_interationMgr.Heroes.Select(static hero => hero.p_Model?.p_ModelNode).OfType<Node>().Select(static node => node.Position);

    /// <summary>Whether a position is occupied by a hero or another person, or is the destination of another person.</summary>
    bool IsTaken(Vector3 position) => Heroes.Any(hero => Distance(position, hero) < MinDistance) || Node.Parent!.Children.Any(child =>
        child != Node && child.Get<TownWalker>() is { hasAppeared: true } other && Distance(position, other.isWalking ? other.destination : child.Position) < MinDistance);

    static float Distance(Vector3 one, Vector3 other) => Vector2.Distance(new Vector2(one.X, one.Z), new Vector2(other.X, other.Z));

    /// <summary>
    /// Whether a person can walk straight to a position without meeting buildings or heroes. Checks a path for each shoulder, since a single path
    /// through the middle would let the person walk through corners.
    /// </summary>
    bool CanWalkTo(Vector3 end)
    {
        var way = end - Node.Position;
        var shoulder = Vector3.Normalize(new Vector3(way.Z, 0, -way.X)) * ShoulderOffset;
        var steps = (int)(way.Length() / PathCheckStep);
        // Ignores heroes who are already too close. Otherwise, the person could not get away from them.
        Vector3[] heroes = [.. Heroes.Where(hero => Distance(Node.Position, hero) > MinDistance / 2)];
        for (var i = 1; i <= steps; i++)
        {
            var position = Node.Position + way * i / steps;
            if (!BuildingCityManager.Instance.IsWalkable(position + shoulder) || !BuildingCityManager.Instance.IsWalkable(position - shoulder)) return false;
            if (Array.Exists(heroes, hero => Distance(position, hero) < MinDistance / 2)) return false;
        }
        return true;
    }

    void Walk()
    {
        var way = destination - Node.Position;
        var step = WalkSpeed * World.Clock.Delta;
        if (way.Length() <= step)
        {
            Arrive();
            return;
        }
        Node.Position += Vector3.Normalize(way) * step;
        Node.Rotation = Quaternion.Slerp(Node.Rotation, Angles.Look(way, Vector3.UnitY), TurnFraction);
    }

    void Arrive()
    {
        isWalking = false;
        remainingPause = MinPauseSeconds + World.Random.NextSingle() * (MaxPauseSeconds - MinPauseSeconds);
        animator.CrossFade(World.Random.Next(3) == 0 ? Idle : IdleActions[World.Random.Next(IdleActions.Length)]);
    }
}
