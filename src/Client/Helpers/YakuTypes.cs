namespace Lumora.Client.Helpers;

/// <summary>Finds a scoring pattern's row in patterns.txt.</summary>
static class YakuTypes
{
    /// <summary>The pattern's row; null for the client's own numbers. A row that is missing would go unnoticed: nothing is shown.</summary>
    public static Pattern? Row(this YakuType type)
    {
        var row = Pattern.Find((int)type);
        if (row == null && type is > YakuType.None and < YakuType.Duanyaojiu)
            Log.Error($"patterns.txt has no row {(int)type}");
        return row;
    }
}
