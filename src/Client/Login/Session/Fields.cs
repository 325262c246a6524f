namespace Lumora.Client.Login;

/// <summary>Copies fields between records.</summary>
static class Fields
{
    /// <summary>Copies the public fields of the given type, which may be a base class of both records.</summary>
    public static void Copy<T>(T from, T to)
        where T : class
    {
        foreach (var field in typeof(T).GetFields())
            field.SetValue(to, field.GetValue(from));
    }
}
