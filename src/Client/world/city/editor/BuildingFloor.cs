namespace Client;

public sealed class BuildingFloor : WoxComponent
{
    /// <summary>The number of floor images in each row of the texture.</summary>
    const int ImagesPerRow = 8;
    const int TextureSize = 1024;

    /// <summary>The floor type of tiles that only have grass.</summary>
    const int Meadow = 0;

    FloorTiles tiles = null!;

    /// <param name="floordatas">The type of floor for each tile, by the tile's coordinate.</param>
    public void InitFloor(Dictionary<int, byte> floordatas)
    {
        if (tiles is null)
        {
            tiles = new FloorTiles(Node, new Picture("cityfloors", TextureSize, TextureSize));
            // Leaves out pixels with an alpha below this value, so that the grass under the floor is visible.
            Node.Get<MeshView>()!.Material!.Set("_Cutoff", 0.5f);
        }
        foreach (var tile in tiles.All)
        {
            if (floordatas.TryGetValue(tile, out var laid)) Draw(tile, laid);
            else if (topographic_grid_proto.Instance.FindById(tile) is { init_floor: not -1 and var first }) Draw(tile, first);
        }
        tiles.Show();
    }

    public void DoDrawFloor(int index, int type)
    {
        Draw(index, type);
        tiles.Show();
    }

    void Draw(int tile, int type)
    {
        if (ground_floor_proto.Instance.FindById(type) is not { } row) return;
        tiles.Paint(tile, uv => ToTextureUv(row.index - 1, uv));
        tiles.SetHole(tile, type == Meadow);
    }

    static Vector2 ToTextureUv(int cell, Vector2 uv)
    {
        // Moves the texture coordinates inwards by half a pixel. Otherwise, neighbouring floors in the texture would be visible at the edges of
        // tiles.
        const float pixel = (float)ImagesPerRow / TextureSize;
        var inside = new Vector2(uv.X, 1 - uv.Y) * (1 - pixel) + new Vector2(pixel / 2);
        return (inside + new Vector2(cell % ImagesPerRow, cell / ImagesPerRow)) / ImagesPerRow;
    }
}

/// <summary>Marks the tiles on which the player has painted a floor.</summary>
public sealed class BuildingFloorChoose : WoxComponent
{
    const int TextureSize = 256;
    const int TilesPerRepeat = 4;

    static readonly Vector4 drawColor = new(82 / 255f, 160 / 255f, 240 / 255f, 0.3f), eraseColor = new(211 / 255f, 70 / 255f, 93 / 255f, 0.3f);

    FloorTiles tiles = null!;
    Node? m_mulchooseGo;

    public void InitFloor()
    {
        tiles ??= new FloorTiles(Node, new Picture("cityfloorchoice", TextureSize, TextureSize));
        m_mulchooseGo ??= Node.Find("MulChooseArea");
        foreach (var tile in tiles.All) SetMarked(tile, false);
        tiles.Show();
        Node.Active = false;
    }

    public void SetFloorChoosed(int index, bool choosed)
    {
        SetMarked(index, choosed);
        tiles.Show();
    }

    /// <summary>Shows the rectangle of tiles that the player is painting.</summary>
    public void SetMulChoosed(bool choosed, int fromindex, int toindex)
    {
        if (m_mulchooseGo is null) return;
        m_mulchooseGo.Active = choosed;
        if (!choosed) return;
        Node.Active = true;
        var city = BuildingCityManager.Instance;
        var (from, to) = (BuildingCityManager.GetTitleCoordinateToVectorPos(fromindex), BuildingCityManager.GetTitleCoordinateToVectorPos(toindex));
        var (first, last) = (new Vector2Int(Math.Min(from.x, to.x), Math.Min(from.y, to.y)), new Vector2Int(Math.Max(from.x, to.x), Math.Max(from.y, to.y)));
        var size = new Vector2Int(last.x - first.x + 1, last.y - first.y + 1);
        m_mulchooseGo.LocalScale = new(size.x, 1, size.y);
        m_mulchooseGo.Position = city.GetBuildingTilePosToWorldPos(first, size) with { Y = Node.Position.Y + 0.003f };
        m_mulchooseGo.Get<MeshView>()!.Material!.Set("_TintColor", city.GetIsInFloorCancle() ? eraseColor : drawColor);
    }

    void SetMarked(int tile, bool choosed) => SetMarked(tiles, tile, choosed);

    /// <summary>
    /// Shows or hides the mark on a tile. To show it, the tile uses the left half of the texture, which contains the mark. The right half is empty.
    /// </summary>
    internal static void SetMarked(FloorTiles tiles, int tile, bool choosed)
    {
        var coordinates = BuildingCityManager.GetTitleCoordinateToVectorPos(tile);
        var first = new Vector2((coordinates.x - 1) % TilesPerRepeat, (coordinates.y - 1) % TilesPerRepeat) / TilesPerRepeat;
        tiles.Paint(tile, uv => (uv - first) * 2 + new Vector2(choosed ? 0 : 0.5f, 0));
    }
}

/// <summary>Marks the tiles on which the selected building can be placed.</summary>
public sealed class BuildingLand : WoxComponent
{
    const int TextureSize = 256;

    FloorTiles? tiles;

    public void Show(Func<int, bool> isFree)
    {
        if (tiles is null)
        {
            tiles = new FloorTiles(Node, new Picture("cityland", TextureSize, TextureSize));
            foreach (var tile in tiles.All) BuildingFloorChoose.SetMarked(tiles, tile, true);
        }
        foreach (var tile in tiles.All) tiles.SetHole(tile, !isFree(tile));
        tiles.Show();
        Node.Active = true;
    }

    public void Hide() => Node.Active = false;
}
