namespace Lumora.TableServer.Play;

/// <summary>Table events other than moves; the values are the replay format's.</summary>
enum Happening
{
    DealerFollowed = 10,
    Offered = 21,
    Ready = 22,
    AutoPlay = 23,
    Offline = 24,
    Back = 25,
    Vote = 26,
    KongChoice = 27,
    Points = 29,
}
