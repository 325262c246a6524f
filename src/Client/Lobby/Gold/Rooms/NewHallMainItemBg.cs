namespace Lumora.Client.Lobby;

/// <summary>The background of a room level; each level has its own colour and tiles.</summary>
public sealed class NewHallMainItemBg : Component
{
    public Image bg = null!,
        point = null!,
        online = null!,
        limit = null!;
    public Text feeTxt = null!;
    public bool IsBig;

    public void UpdateUI(BeanHomeDetail room)
    {
        var name = room.level switch
        {
            2 => "xc_zjc",
            3 => "xc_gjc",
            4 => "xc_dsc",
            5 => "xc_zjiac",
            6 => "xc_zzc",
            _ => "xc_cjc",
        };
        var size = IsBig ? "_b" : "";
        bg.Sprite = $"{name}_1{size}";
        point.Sprite = $"{name}_2{size}";
        online.Sprite = $"{name}_3";
        limit.Sprite = name + (GameUtils.IsBeanType(room.category) ? "_5" : "_4");
        feeTxt.Value = FeeWords(room);
    }

    /// <summary>What a round costs; empty where it is free.</summary>
    public static string FeeWords(BeanHomeDetail room) =>
        room.cost > 0 && room.serverId != AppGuideManager.SafeRoom ? $"手续费 {App.StringUtils.ConvertToChineseUnit(room.cost)}" : "";
}
