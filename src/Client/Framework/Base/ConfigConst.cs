/*
 * Holds compile-time string constants and no logic or state, so the compiler copies each value
 * into the code that uses it, and a changed value takes effect there only after that code is
 * rebuilt.
 */
namespace Lumora.Client.Framework;

/// <summary>Names of the configurations that the server hands out.</summary>
public static class ConfigConst
{
    /// <summary>
    /// The value, not the identifier, is what has to match the server, and the two can differ:
    /// FriendRoomConfig is "friend_rule_config" and FreeGoldConfig is "relief_item_config".
    /// Spelling is not uniform either, as "friendClub_config" and "gameString" show, so copy a
    /// value exactly instead of deriving it from its identifier.
    /// </summary>
    public const string HomeConfig = "home_config",
        FriendRoomConfig = "friend_rule_config",
        FanConfig = "fan_config",
        ChatEmotionConfig = "chat_emotion",
        ChatTextConfig = "chat_text",
        InteractEmotionNewConfig = "interact_emotion",
        FriendClubConfig = "friendClub_config",
        ShopConfig = "shop_config",
        AppShopConfig = "app_shop_config",
        AppFunction = "app_function",
        AppActivity = "app_activity",
        TipsConfig = "tips_config",
        gold_rule_config = "gold_rule_config",
        ActivityCenter = "app_activity_center",
        FreeGoldConfig = "relief_item_config",
        CrazyFanConfig = "crazy_fan_config",
        ItemConfig = "item_config",
        ClothConfig = "cloth_config",
        GameString = "gameString",
        CarnivalAwardConfig = "festival_award_config",
        GameRuleConfig = "game_rule_config",
        CardHelper = "card_helper",
        NobleLevelConfig = "noble_level_config",
        NoblePrivilegeConfig = "noble_privilege_config",
        AppRechargeItems = "app_recharge_items",
        PrayEmotionConfig = "pray_emotion",
        CommonActivityConfig = "common_activity_config",
        ShopAntiCheatConfig = "shop_anti_cheat_config";
}
