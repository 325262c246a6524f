namespace Lumora.Client.Helpers;

/// <summary>Families of rules; each has its own table logic, views and results.</summary>
public enum PlayType
{
    AreaGd = 1,
    AreaGz = 2,
    AreaSc = 3,
    AreaUnknown = 999,
}
