using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>A scoring pattern of a win, its value and how often it counts.</summary>
public readonly record struct Fan(int Id, int Point, int Count = 1)
{
    public Fan(YakuType pattern, int point)
        : this((int)pattern, point) { }
}
