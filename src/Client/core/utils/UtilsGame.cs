namespace Client;

/// <summary>Technical helpers for the whole client. This file: sorting.</summary>
public static partial class UtilsGame
{
    /// <summary>Sorts a list by swapping neighbours for which the function returns true. Equal items keep their order.</summary>
    public static void bubblesort<T>(IList<T> data, Func<T, T, bool> sortfun)
    {
        var swapped = true;
        while (swapped)
        {
            swapped = false;
            for (var i = 1; i < data.Count; i++)
            {
                if (!sortfun(data[i - 1], data[i])) continue;
                (data[i - 1], data[i]) = (data[i], data[i - 1]);
                swapped = true;
            }
        }
    }
}
