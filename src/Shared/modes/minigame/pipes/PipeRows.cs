using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the boards and plates from pipes.json. Each bit of a plate's number stands for a side where a pipe ends. Sides are numbered
/// counterclockwise from the upper right.
/// </summary>
[NotForScripts]
public sealed class PipeRows : IRowGenerator
{
    internal const int Sides = 6, Positions = 7, Plates = 1 << Sides;

    public string File => "pipes.json";

    public void Make(JsonElement file, GeneratedRows rows)
    {
        for (var plate = 0; plate < Plates; plate++)
            rows.Add("unionmaptype_proto", plate, new { points = Enumerable.Range(0, Sides).Select(side => plate >> side & 1).ToArray() });
        for (var position = 0; position < Positions; position++) rows.Add("unionmappoint_proto", position, new { concern = Neighbours(position) });
        foreach (var board in file.EnumerateObject())
        {
            var pipes = board.Value.GetString()!.Split(' ');
            int[] plates = [.. Enumerable.Range(0, Positions)
                .Select(position => Neighbours(position)
                    .Where(connection => pipes.Contains($"{position}{connection[1]}") || pipes.Contains($"{connection[1]}{position}")).Sum(static connection => 1 << connection[0]))];
            rows.Add("unionmap_proto", int.Parse(board.Name), new { maps = plates, randomnum = Positions });
        }
    }

    /// <summary>
    /// Returns three numbers for each neighbour of a position: the side that faces the neighbour, the neighbour's position, and the neighbour's side
    /// that faces back.
    /// </summary>
    static int[][] Neighbours(int position) => position == 0
        ? [.. Enumerable.Range(0, Sides).Select(static side => Connection(side, (Sides + 1 - side) % Sides + 1))]
        : [Connection((11 - position) % Sides, 0), Connection(Sides - position, position % Sides + 1), Connection((10 - position) % Sides, (position + 4) % Sides + 1)];

    static int[] Connection(int side, int to) => [side, to, (side + Sides / 2) % Sides];
}
