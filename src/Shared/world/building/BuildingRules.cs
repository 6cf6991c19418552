namespace Shared;

/// <summary>Formulas for the prices of buildings.</summary>
public static class BuildingRules
{
    /// <summary>Returns the price in Gold for skipping a waiting time.</summary>
    /// <param name="goldPerThousandSeconds">The price in Gold for a thousand seconds.</param>
    public static int SkipPrice(int seconds, int goldPerThousandSeconds) => (int)MathF.Ceiling((long)seconds * goldPerThousandSeconds / 1000f);

    /// <summary>
    /// Returns the table row with the surcharge for the next building of a type. If the player has already built more buildings than the table lists,
    /// returns the last row of the type.
    /// </summary>
    public static resource_building_construct_consume_protoItem? SurchargeIn(resource_building_construct_consume_proto rows, int buildingType, int built)
    {
        for (var n = built + 1; n > 0; n--)
        {
            if (rows.Find($"{buildingType}_{n}") is { } row) return row;
        }
        return null;
    }
}
