namespace Client;

/// <summary>Combines three small random number generators. The results are the same on every machine.</summary>
public sealed class WichmannHill
{
    const int Prime1 = 30269, Prime2 = 30307, Prime3 = 30323;

    int a = 1, b = 1, c = 1;

    public (int, int, int) State
    {
        get => (a, b, c);
        set => (a, b, c) = value;
    }

    public void Seed(int t1, int t2, int t3) => (a, b, c) = (t1 % (Prime1 - 1) + 1, t2 % (Prime2 - 1) + 1, t3 % (Prime3 - 1) + 1);

    /// <summary>Returns a random number that is at least 0 and less than 1.</summary>
    public double Next()
    {
        a = a * 171 % Prime1;
        b = b * 172 % Prime2;
        c = c * 170 % Prime3;
        var sum = a / (double)Prime1 + b / (double)Prime2 + c / (double)Prime3;
        return sum - (int)sum;
    }

    /// <summary>Returns a random number from 1 to the given maximum.</summary>
    public int Next(int highest) => (int)(Next() * highest + 1.0);

    public int Next(int lowest, int highest) => (int)(Next() * (highest - lowest + 1) + lowest);

    /// <summary>
    /// Returns the numbers from 0 to count - 1 in random order. Draws one random number for each position, even for the last one, for which there is
    /// no choice left.
    /// </summary>
    public List<int> Order(int count)
    {
        List<int> left = [.. Enumerable.Range(0, Math.Max(0, count))], order = new(left.Count);
        while (left.Count > 0)
        {
            var index = Next(left.Count) - 1;
            order.Add(left[index]);
            left.RemoveAt(index);
        }
        return order;
    }
}
