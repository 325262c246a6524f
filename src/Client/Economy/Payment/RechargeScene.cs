namespace Lumora.Client.Economy;

/// <summary>From where a recharge with tickets was opened.</summary>
public enum RechargeScene
{
    PAY_FREE_TICKET_SCENE_SHOP_COIN,
    PAY_FREE_TICKET_SCENE_SHOP_BEAN,
    PAY_FREE_TICKET_SCENE_ENTER_GAME_COIN,
    PAY_FREE_TICKET_SCENE_ENTER_GAME_BEAN,
    PAY_FREE_TICKET_SCENE_RECEIVE_COIN,
    PAY_FREE_TICKET_SCENE_RECEIVE_BEAN,
}
