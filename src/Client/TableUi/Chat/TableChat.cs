/*
 * Shows incoming chat at the seats. GameUIView passes messages in; ShowChat loads the chat files,
 * finds the speaker's seat and branches by type to a phrase, an emotion or a throw, while typed
 * text goes straight to a bubble. Phrases and typed text meet in ShowChatBubble, which fills the
 * seat's bubble and then places it. The bubbles are shared by seat, so a new text replaces the one
 * showing there.
 */
using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>What the players say: speech bubbles and emotions at the seats, emotions thrown at others, and the chat button.</summary>
public sealed class TableChat : OverlayElement
{
    /// <summary>Seconds that a bubble shows.</summary>
    const float BubbleTime = 4;

    /// <summary>How far the side seats' long bubbles stay below the far seat's: the height of a bubble of two lines.</summary>
    const float BubblePitch = 84,
        LongBubble = 200;

    public SceneObject chatBtn = null!;

    /// <summary>By <see cref="Direction"/>; none for an unknown seat.</summary>
    public ChatBubbleNode?[] chatBubble = [];
    public SeatEmotions effectGroup = null!;
    public GameEmotionView gameEmotionView = null!;

    public override void Open() => chatBtn.SetActive(!IsLevel && !IsReplay);

    public override void Reset()
    {
        foreach (var bubble in chatBubble)
            bubble?.Object.SetActive(false);
    }

    public override void RoomGone() => chatBtn.SetActive(false);

    public override void FitScreen()
    {
        // Only showing bubbles are moved; a hidden one gets its place when ShowChatBubble next
        // shows it.
        foreach (var seat in Enum.GetValues<Direction>())
            if (IsSpeaking(seat))
                chatBubble[(int)seat]!.Transform.LocalPosition = BubblePosition(seat);
    }

    /// <summary>
    /// A seat outside the array or without a bubble gives false, so after true the entry is known
    /// not to be null.
    /// </summary>
    public bool IsSpeaking(Direction seat) => chatBubble.ElementAtOrDefault((int)seat) is { Object.ActiveSelf: true };

    public void OnChat()
    {
        GameUIView.TouchItem();
        // The window opens inside the callback, since it builds its lists from what has been read
        // by then.
        ChatMgr.Instance.OnGetConfig(_ =>
        {
            App.WindowManager.Open(WindowConst.ChatWindow);
            Statistic.ChatAtTable();
        });
    }

    public void ShowInput(long uid, string text, int bubbleId) => ShowChatBubble(TableSeats.SeatOf(uid), text, bubbleId, BubbleTime, false);

    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) =>
        ChatMgr.Instance.OnGetConfig(_ =>
        {
            var seat = TableSeats.SeatOf(uid);
            // Types without a case, such as ChatTypeInput, show nothing here.
            switch ((ChatType)type)
            {
                case ChatType.ChatTypeText:
                    ShowPhrase(seat, uid, id, bubbleId);
                    break;
                case ChatType.ChatTypeEmotion:
                    effectGroup.Show(seat, Overlay.seats.MiddleOf(seat), id);
                    break;
                case ChatType.ChatTypeInteractionEmotion:
                    ShowThrow(seat, targetUid == GameContext.Uid ? Direction.Front : TableSeats.SeatOf(targetUid), id, num);
                    break;
            }
        });

    public void ShowChatBubble(Direction dir, string des, int bubbleId, float time, bool needShowDot)
    {
        if (chatBubble.ElementAtOrDefault((int)dir) is not { } bubble)
            return;
        // At the front seat the passed id is ignored in favour of the one in the player's own
        // login data.
        if (dir == Direction.Front)
            bubbleId = PlayerInfoMgr.Instance.loginData.userInfo.bu;
        bubble.Object.SetActive(true);
        bubble.ShowTxt(dir, UserClothMgr.Instance.GetItemById(ClothType.Bubble, bubbleId), des, time, needShowDot);
        // Placed last, because BubblePosition reads the bubble's Width, which has to belong to the
        // new text.
        bubble.Transform.LocalPosition = BubblePosition(dir);
    }

    public void HideBubble(Direction seat) => chatBubble.ElementAtOrDefault((int)seat)?.Object.SetActive(false);

    /// <summary>Where a seat's bubble has its tail: beside the portrait, and clear of the tiles in front of the seat.</summary>
    Vector3 BubblePosition(Direction seat)
    {
        var far = Beside(Direction.Top, -51);
        // A side bubble wider than 200 is kept at least 84 below the far seat's. If the far bubble
        // is at 249, the limit is 165: a side portrait at 180 gets 165, and one at 100 keeps 100.
        // At a width of 200 or less it simply sits 25 above the portrait's middle. The side cases
        // read the seat's bubble, so it must exist.
        return seat switch
        {
            Direction.Top => far,
            Direction.Front => Beside(seat, -20),
            _ when chatBubble[(int)seat]!.Width > LongBubble => Beside(seat, 0) with
            {
                Y = MathF.Min(Beside(seat, 0).Y, far.Y - BubblePitch),
            },
            _ => Beside(seat, 25),
        };

        Vector3 Beside(Direction seat, float higher) => Transform.ToLocal(Overlay.seats.MiddleOf(seat)) + new Vector3(0, higher, 0);
    }

    void ShowPhrase(Direction seat, long uid, int id, int bubbleId)
    {
        if (seat == Direction.Unknown || ChatMgr.Instance.GetChatItem(id) is not { } phrase)
            return;
        // Other players are looked up among the table's players first, then among the partners. If
        // neither knows the uid, sex is null and the first sound is taken.
        var sex =
            uid == GameContext.Uid
                ? PlayerInfoMgr.Instance.loginData.userInfo.gender
                : Model?.GetPlayerInfoByUid(uid)?.Sex ?? Model?.GetPartnerInfo(uid)?.Sex;
        // The second sound is for male players, the first for everyone else. If the list is too
        // short, no sound plays but the bubble still shows.
        if (phrase.Items("mp3").ElementAtOrDefault(sex == UserInfo.Male ? 1 : 0) is { } sound)
            App.AudioManager.PlaySound($"{AudioPath.Chat}/{sound}", true);
        ShowChatBubble(seat, phrase.Text("txt"), bubbleId, BubbleTime, false);
    }

    void ShowThrow(Direction from, Direction to, int id, int num)
    {
        var (start, end) = (Overlay.seats.MiddleOf(from), Overlay.seats.MiddleOf(to));
        // Ids above LastFrameId are figures, looked up by id and num together; an unknown pair
        // gives "", for which PlayDragonEmotion does nothing. For the rest, num is the size of the
        // burst: 10 starts ten flights 0.24 seconds apart, and 1 or less starts a single one.
        if (id > ChatInterEmoData.LastFrameId)
            gameEmotionView.PlayDragonEmotion(start, end, ChatMgr.Instance.GetInteractionEmotionItem(id, num)?.dragon ?? "", num);
        else if (num > 1)
            gameEmotionView.PlayTenBurstsEmotion(start, end, id, num);
        else
            gameEmotionView.PlayEmotion(start, end, id, false, 1);
    }
}
