namespace Lumora.Client.TableUi;

/// <summary>A yes-or-no question from another player, on a strip that slides in at the top and leaves the game playable.</summary>
public abstract class QuestionStrip : BaseWindow
{
    const float StartY = 80,
        SlideTime = 0.5f;

    public Transform groupRect = null!;
    public Text txt = null!;

    protected void Ask(string nickname, string question)
    {
        txt.Value = $"玩家 {HighlightedOnDark(Text.Literal(nickname))}\n{question}";
        ClearSequences();
        App.DisplayUtils.SetLocalPosY(groupRect, StartY);
        AddSequence(Stage.Tweens.Play(Tween.MoveLocalY(groupRect, 0, SlideTime)));
        App.AudioManager.PlaySound(AudioPath.InviteClick);
    }
}
