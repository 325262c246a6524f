namespace Lumora.Client.Login;

/// <summary>Fills one record from another.</summary>
static class Records
{
    /// <summary>Copies what both have of a common base.</summary>
    public static void Copy<T>(T from, T to)
        where T : class
    {
        foreach (var field in typeof(T).GetFields())
            field.SetValue(to, field.GetValue(from));
    }
}
