using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Speech bubbles and emotions at the seats, and the chat button.</summary>
public partial class GameUIView
{
    const float BubbleTime = 4,
        MovingEmotionTime = 2.5f,
        GrowEmotionTime = 0.2f,
        StillEmotionTime = 3.5f;

    /// <summary>How far the side seats' bubbles stay below the far seat's: the height of a bubble of two lines.</summary>
    const float BubblePitch = 108;

    /// <summary>By <see cref="Direction"/>; none for an unknown seat.</summary>
    public ChatBubbleNode?[] chatBubble = [];
    public Transform effectGroup = null!;
    public GameEmotionView gameEmotionView = null!;
    public Template movingEmotionTemplate = null!,
        stillEmotionTemplate = null!;

    void OnChat()
    {
        TouchItem();
        ChatMgr.Instance.OnGetConfig(_ =>
        {
            App.WindowManager.Open(WindowConst.ChatWindow);
            Statistic.GameUIItemClick("2");
        });
    }

    public void OnTapChatBubble() => TouchItem();

    public void ShowInput(long uid, string text, int bubbleId) => ShowChatBubble(SeatOf(uid), text, bubbleId, BubbleTime, false);

    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) =>
        ChatMgr.Instance.OnGetConfig(_ =>
        {
            switch ((ChatType)type)
            {
                case ChatType.ChatTypeText:
                    ShowPhrase(uid, id, bubbleId);
                    break;
                case ChatType.ChatTypeEmotion:
                    ShowEmotion(SeatOf(uid), id);
                    break;
                case ChatType.ChatTypeInteractionEmotion:
                    ShowThrow(SeatOf(uid), targetUid == GameContext.Uid ? Direction.Front : SeatOf(targetUid), id, num);
                    break;
            }
        });

    public void ShowChatBubble(Direction dir, string des, int bubbleId, float time, bool needShowDot)
    {
        if (chatBubble.ElementAtOrDefault((int)dir) is not { } bubble)
            return;
        if (dir == Direction.Front)
            bubbleId = PlayerInfoMgr.Instance.loginData.userInfo.bu;
        bubble.Transform.LocalPosition = BubblePosition(dir);
        bubble.Object.SetActive(true);
        bubble.ShowTxt(dir, UserClothMgr.Instance.GetItemById(ClothType.Bubble, bubbleId), des, time, needShowDot);
    }

    public Vector3 GetWorldPosGroup(Direction d) => GetIconByDirection(d)?.Transform.Position ?? Vector3.Zero;

    Vector3 GetPosGroup(Direction d) => effectGroup.ToLocal(GetWorldPosGroup(d));

    Vector3 BubblePosition(Direction seat)
    {
        // The far seat stands at the screen's edge, where three lines would be cut.
        var far = GetPosGroup(Direction.Top) - new Vector3(0, 24, 0);
        var own = GetPosGroup(seat);
        return seat == Direction.Top ? far : own with { Y = MathF.Min(own.Y, far.Y - BubblePitch) };
    }

    void ShowPhrase(long uid, int id, int bubbleId)
    {
        var seat = SeatOf(uid);
        if (seat == Direction.Unknown || ChatMgr.Instance.GetChatItem(id) is not { } phrase)
            return;
        var sex =
            uid == GameContext.Uid
                ? PlayerInfoMgr.Instance.loginData.userInfo.gender
                : Model?.GetPlayerInfoByUid(uid)?.Sex ?? Model?.GetPartnerInfo(uid)?.Sex;
        if (phrase.Items("mp3").ElementAtOrDefault(sex == 1 ? 1 : 0) is { } sound)
            App.AudioManager.PlaySound($"{AudioPath.Chat}/{sound}", true);
        ShowChatBubble(seat, phrase.Text("txt"), bubbleId, BubbleTime, false);
    }

    void ShowEmotion(Direction seat, int id)
    {
        if (seat == Direction.Unknown || ChatMgr.Instance.GetEmotionItem(id) is not { } item || item.Int("hy") == 1)
            return;
        App.AudioManager.PlaySound(AudioPath.EMOJI_STATIC_SHOW);
        if (item.Int("hy") == 2)
            ShowStillEmotion(seat, item.Text("emotion"));
        else
            ShowMovingEmotion(seat, id, item.Text("emotion"));
    }

    void ShowStillEmotion(Direction seat, string emotion)
    {
        var side = ChatBubbleNode.SideOf(seat);
        var copy = stillEmotionTemplate.Instantiate(effectGroup);
        var images = copy.GetComponentsInChildren<Image>(inactive: true); // the overlay is hidden while a round begins
        images[0].Mirrored = side < 0;
        images[0].Transform.LocalPosition = new(side * 75, 0, 0);
        images[1].Sprite = emotion;
        images[1].Transform.LocalPosition = new(side * 80.7f, 0, 0);
        copy.Transform.LocalPosition = GetPosGroup(seat) + new Vector3(side * 42, seat == Direction.Top ? -50 : -20, 0);
        copy.Transform.LocalScale = Vector3.Zero;
        // Not one of the view's sequences: opening the view again stops those, which would leave the emotion on the table.
        Stage.Tweens.Play(Tween.Scale(copy.Transform, 1, GrowEmotionTime).With(Eases.InSine)).Owner = this;
        InvokeLater(copy.Destroy, GrowEmotionTime + StillEmotionTime);
    }

    void ShowMovingEmotion(Direction seat, int id, string emotion)
    {
        var (count, rate) = id switch
        {
            191 => (8, 5),
            192 => (6, 5),
            203 or 206 => (2, 6),
            204 => (2, 7),
            205 => (10, 9),
            208 => (2, 4),
            209 => (2, 2),
            210 => (2, 3),
            _ => (2, 5),
        };
        var frames = movingEmotionTemplate.Instantiate<FrameAnimation>(effectGroup);
        frames.Transform.LocalPosition =
            GetPosGroup(seat) + new Vector3(ChatBubbleNode.SideOf(seat) * 114, seat == Direction.Top ? -24 : 0, 0);
        frames.spriteList = [.. Enumerable.Range(1, count).Select(k => $"effect/emotion/{emotion}{k}")];
        frames.showImage!.Sprite = frames.spriteList[0];
        frames.rateTime = 1f / rate;
        frames.Play(1, -1);
        InvokeLater(frames.Object.Destroy, MovingEmotionTime);
    }

    void ShowThrow(Direction from, Direction to, int id, int num)
    {
        var (start, end) = (GetWorldPosGroup(from), GetWorldPosGroup(to));
        if (id > ChatInterEmoData.LastFrameId)
            gameEmotionView.PlayDragonEmotion(start, end, ChatMgr.Instance.GetInteractionEmotionItem(id, num)?.dragon ?? "", num);
        else if (num > 1)
            gameEmotionView.PlayTenBurstsEmotion(start, end, id, num);
        else
            gameEmotionView.PlayEmotion(start, end, id, false, 1);
    }
}
