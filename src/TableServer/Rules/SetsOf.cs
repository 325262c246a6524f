namespace Lumora.TableServer.Rules;

/// <summary>Which sets a pattern is made of.</summary>
enum SetsOf
{
    Any,
    Chows,
    Pongs,
}
