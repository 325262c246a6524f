/*
 * Builds a text of the table from the live view and model, one fact to a line in a fixed order.
 * Describe first writes the scene, then each seat, the player's own tiles and the state of the
 * turn, and last walks all scene roots for visible texts, pictures and buttons. TableGuest stores
 * the same text for each turn.
 */
using System.Text;
using Lumora.Client.Economy;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Table;
using Lumora.Engine;

namespace Lumora.Tool;

/// <summary>Writes what the player sees of the table as text, so that two runs can be compared.</summary>
static class TableText
{
    static GameView? View => App.ViewManager.GetView<GameView>(ViewConst.Game);
    static GameModel? Model => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);

    public static string Describe()
    {
        var text = new StringBuilder();
        text.AppendLine($"scene {App.SceneController.GetCurSceneName()}");
        // Away from the table the text is the scene line alone.
        if (View is not { } view || Model is not { } model)
            return text.ToString();
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            text.AppendLine(
                $"{seat} river: {string.Join(' ', view.cardRiverViewMap[seat].GetRiverCardList().Select(item => item.Object.Active ? $"{item.CardInfo.Cid}" : "hidden"))}"
            );
            text.AppendLine(
                $"{seat} melds: {string.Join(' ', view.fuuroViewMap[seat].FuuroList.Select(meld => $"{meld.fuuroInfo!.Type}/{meld.fuuroInfo.CardList[0].Cid}"))}"
            );
            text.AppendLine($"{seat} holds {view.handCardViewMap[seat].ShownCount}");
            text.AppendLine($"{seat} has won {view.scmjHuCardView?.GetHuPaiNum(seat) ?? 0}");
            // One character for each stack: ":" has its upper tile, "_" only the lower one, "." is
            // gone. So "::_." reads as two full stacks, a half one and an empty place.
            text.AppendLine(
                $"{seat} wall: {string.Join("", view.cardWallViewMap[seat].realIndexMap.Select(stack => !stack.Active ? "." : stack.Transform.Find(BaseCardWall.Upper)!.Object.ActiveSelf ? ":" : "_"))}"
            );
        }
        if (view.GetIFrontHandView() is { } hand)
            text.AppendLine(
                $"own: {string.Join(' ', hand.GetHandCards().Values.OrderBy(tile => hand.GetCardObj(tile.Sid)?.GetObject()?.Transform.Position.X).Select(tile => $"{tile.Cid}{(hand.GetCardObj(tile.Sid)?.GetIsMask() == true ? "m" : "")}"))}"
            );
        text.AppendLine(
            $"turn {view.dashBoard?.curLicense}, clock {(view.dashBoard?.IsCounting() == true ? "runs" : "stands")}, may {model.roundStatus}"
        );
        text.AppendLine($"words {view.GameTypeName} {view.BaseScoreText}");
        foreach (var root in Stage.Current.Roots)
            Walk(root, 0);
        return text.ToString();

        // All texts and pictures of the overlay and the windows, with their object names.
        void Walk(SceneObject o, int depth)
        {
            // The notices run on a clock of their own.
            if (!o.Active || o == view.Object || o.GetComponent<RunHintWindow>() != null)
                return;
            var sprite = o.GetComponent<Engine.Ui.Image>()?.Sprite;
            var words = o.GetComponent<Engine.Ui.Text>()?.Plain;
            // A button is listed even without text or picture, by its path alone; TrimEnd then
            // removes the blanks left over.
            if (words is { Length: > 0 } || sprite is { Length: > 0 } || o.GetComponent<Engine.Ui.Button>() != null)
                text.AppendLine(FormattableString.Invariant($"{o.Transform.Path} {sprite} {words}").TrimEnd());
            for (var i = 0; i < o.Transform.ChildCount; i++)
                Walk(o.Transform.Child(i).Object, depth + 1);
        }
    }
}
