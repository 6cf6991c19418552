namespace Client;

static class ListExt
{
    /// <summary>
    /// Replaces the contents of a list, for example because other objects hold a reference to the list. The new items may come from the list itself.
    /// </summary>
    public static void Refill<T>(this List<T> list, IEnumerable<T> items)
    {
        T[] next = [.. items];
        list.Clear();
        list.AddRange(next);
    }
}
