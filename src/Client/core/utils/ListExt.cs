namespace Client;

static class ListExt
{
    /// <summary>
    /// Replaces the contents of a list, but keeps the list object, since other objects may refer to it. The new items may come from the list itself.
    /// </summary>
    public static void Refill<T>(this List<T> list, IEnumerable<T> items)
    {
        T[] next = [.. items];
        list.Clear();
        list.AddRange(next);
    }
}
