namespace Protocol;

/// <summary>The coin room whose players cannot lose.</summary>
public static class SureWinRoom
{
    public const int ServerId = 20006;
}
