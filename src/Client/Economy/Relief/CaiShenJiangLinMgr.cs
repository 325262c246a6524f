namespace Lumora.Client.Economy;

/// <summary>Keeps the god-of-wealth bonus offered for the last round.</summary>
public sealed class CaiShenJiangLinMgr : Singleton<CaiShenJiangLinMgr>
{
    /// <summary>Stored key: when the player asked not to see the offer again, in server seconds.</summary>
    public const string NotPopKey = "caishenjianglin_not_pop";

    CaiShenJiangLinInfo info = new();

    /// <summary>Suspends the offers while a reload changes the table scene.</summary>
    public bool IsChangingScene { get; set; }

    public CaiShenJiangLinInfo GetInfo() => info;

    /// <summary>Takes the list of the round-end push; one that is missing or too short is ignored.</summary>
    public void SetInfo(IReadOnlyList<long>? datas)
    {
        if (datas is not { Count: >= 4 })
            return;
        info = new()
        {
            type = (int)datas[0],
            gold = datas[1],
            multi = (int)datas[2],
            isTest = datas[3] > 0,
        };
        if (datas.Count != 7)
            return;
        info.pid = (int)datas[4];
        info.cost = (int)datas[5];
        info.multi2 = (int)datas[6];
    }
}
