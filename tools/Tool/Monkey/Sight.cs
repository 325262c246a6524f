using System.Numerics;
using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.Engine.World;

namespace Lumora.Tool.Monkey;

/// <summary>What the current game shows, in a form that can be compared.</summary>
static class Sight
{
    public static SceneConst Scene => App.SceneController.GetCurSceneKey();

    public static List<BaseWindow> Windows => Stage.Current.FindComponents<BaseWindow>();

    public static bool Has<T>()
        where T : BaseWindow => Stage.Current.FindComponents<T>().Count > 0;

    /// <summary>Where the player is, for reports.</summary>
    public static string Place =>
        $"{Scene} {string.Join('+', Windows.Select(window => window.Object.Name).Distinct().Order(StringComparer.Ordinal))}";

    /// <summary>What questions, toasts and the search for a match say now, without numbers.</summary>
    public static string Message =>
        string.Join(
            ' ',
            Windows
                .Where(window => Regex.IsMatch(window.Object.Name, "Pop|Toast|NewMatch|Tips"))
                .SelectMany(window => window.Object.GetComponentsInChildren<Text>())
                .Select(text => Regex.Replace(text.Plain, @"[\d.]+", "#"))
                .Where(text => text.Length > 5)
                .Distinct()
        );

    /// <summary>All texts, pictures and places as one number: two equal ones mean that nothing visible has happened in between.</summary>
    public static int Screen()
    {
        var hash = new HashCode();
        foreach (var graphic in Stage.Current.FindComponents<Graphic>())
        {
            hash.Add(graphic.Object.Name);
            hash.Add(graphic is Text text ? text.Plain : Regex.Replace((graphic as Image)?.Found?.Name ?? "", "-(pressed|disabled)$", ""));
            hash.Add(Vector3.Round(graphic.Transform.Position));
        }
        return hash.ToHashCode();
    }

    /// <summary>Where the tiles lie on the table, as one number; 0 without any. The own hand does not count: a tap raises a tile there.</summary>
    public static int Tiles()
    {
        var hash = new HashCode();
        var tiles = Stage.Current.FindComponents<TileModel>().FindAll(tile => tile.Object.Layer != WorldLayer.OwnHand);
        foreach (var tile in tiles)
            hash.Add(Vector3.Round(tile.Transform.Position * 20));
        return tiles.Count == 0 ? 0 : hash.ToHashCode();
    }
}
