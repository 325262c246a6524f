/*
 * Holds one shared entry per item id, from which widgets take a name, a text and an icon.
 * Currencies and cards are built in. Login asks ConfigCenter for the cloth configuration, and its
 * callback adds the dress-up rows and then reports the model ready; until the first such callback,
 * a dress-up id gives null.
 */
namespace Lumora.Client.Economy;

/// <summary>The item catalogue: name, description and icon of each currency, item card and dress-up item.</summary>
public sealed class ItemModel : BaseModel
{
    readonly Dictionary<int, BaseItemInfo> baseItemInfoDict = new BaseItemInfo[]
    {
        new((int)RewardType.Ticket, "翠岭币", "", "app_clb3"),
        new((int)RewardType.Diamond, "钻石", "可在商城兑换金币和道具", "app_zuanshi2"),
        new((int)RewardType.Coin, "金币", "用于金币场玩法输赢结算", "app_jinbi2"),
        new((int)RewardType.ItemMsk, "免输卡", "结算时使用，每张卡可挽回24万金币", "item_msk"),
        new((int)RewardType.ItemFbk, "翻倍卡", "结算时使用，每张卡可获得24万金币", "item_fbk"),
        new((int)RewardType.ItemCtk, "查听卡", "", "item_ctk"),
        new((int)RewardType.Bean, "金豆", "用于不洗牌玩法的输赢结算", "app_goldenbean_3"),
    }.ToDictionary(item => item.id);

    bool isItemConfigReady;

    public static ItemModel Current => UIModelManager.Instance.GetModel<ItemModel>();

    public override void Login(object?[] data)
    {
        base.Login(data);
        UpdateBaseItemInfoDict();
    }

    public override void Logout(object?[] data)
    {
        // Only the flag falls back: the dress-up entries stay, and the next login's callback
        // replaces them by id.
        isItemConfigReady = false;
        base.Logout(data);
    }

    public override bool IsModelReady() => isItemConfigReady;

    public BaseItemInfo? GetBaseItemInfoByID(int id) => baseItemInfoDict.GetValueOrDefault(id);

    /// <summary>Adds the dress-up items.</summary>
    public void UpdateBaseItemInfoDict() =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ClothConfig,
            _ =>
            {
                // Assigning by key lets rows load again at each login; a repeated id replaces the
                // earlier entry instead of throwing.
                foreach (var row in ConfigCenter.Instance.GetConfig(ConfigConst.ClothConfig).Items("data"))
                    baseItemInfoDict[row.Int("id")] = new(
                        row.Int("id"),
                        row.Text("fullName"),
                        row.Text("appDes"),
                        row.Text("appIcon"),
                        true
                    );
                isItemConfigReady = true;
            }
        );
}
