namespace kt_net;

/// <summary>Two values of the same type, written one after the other.</summary>
public sealed class Pair<T> where T : struct
{
    public T first;
    public T second;
}

/// <summary>Three values of the same type, written one after the other.</summary>
public sealed class Ternary<T> where T : struct
{
    public T first;
    public T second;
    public T third;
}
