namespace Lumora.Client.Framework;

/// <summary>Where a window comes from: the folder of windows, or the bundle that holds it.</summary>
public sealed partial class WindowManager
{
    void Create(string key, Transform root, object?[] data)
    {
        var name = WindowConst.ConvertPath(key);
        if (!Templates.Has(name))
        {
            NotThereYet.Tell($"the window \"{key}\"");
            name = nameof(PlainWindow);
        }
        InitWindowObj(Templates.Instantiate(name, root), key, data);
    }
}
