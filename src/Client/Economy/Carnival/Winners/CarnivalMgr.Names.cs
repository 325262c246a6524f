using System.Globalization;
using System.Text;

namespace Lumora.Client.Economy;

// The winners' names and pictures, and whether the player may see them.
public sealed partial class CarnivalMgr
{
    const int NameWidth = 10;

    readonly Dictionary<long, CarnivalUserInfo> userAvatarDic = [];

    /// <summary>Null until the player has been looked up.</summary>
    public CarnivalUserInfo? GetUserAvatarByUid(long uid) => userAvatarDic.GetValueOrDefault(uid);

    /// <summary>The current period's list stays masked until the player's own code has been checked.</summary>
    public bool CheckHideUserInfo(int fid) =>
        CurrentRecord is not ({ IsClaimable: true } or { IsClaimed: true }) && fid == carnivalInfo?.fid;

    /// <summary>Drops emoji and combined characters, and shortens the rest to the width of five Chinese characters.</summary>
    public static string NameReplace(string name)
    {
        var kept = new StringBuilder();
        var characters = StringInfo.GetTextElementEnumerator(name);
        while (characters.MoveNext())
            if (characters.GetTextElement() is { Length: 1 } plain)
                kept.Append(plain);
        return kept.Length == 0 ? "" : App.StringUtils.NameReplace(kept.ToString(), NameWidth);
    }

    void OnUserInfo(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) != 0)
            return;
        foreach (var user in CarnivalUserInfo.ReadAll(answer))
            userAvatarDic[user.uid] = user;
        App.MessageCenter.Dispatch(EventConst.UpdateCarnivalGetUserInfo);
    }
}
