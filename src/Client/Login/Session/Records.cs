namespace Lumora.Client.Login;

/// <summary>Copies fields between records.</summary>
static class Records
{
    /// <summary>Copies the fields of the two records' common base class.</summary>
    public static void Copy<T>(T from, T to)
        where T : class
    {
        foreach (var field in typeof(T).GetFields())
            field.SetValue(to, field.GetValue(from));
    }
}
