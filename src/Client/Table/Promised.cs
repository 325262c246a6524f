// What the table's logic and view call on its effects. Each class leaves this file when it is built, with these names:
// the compiler holds the two together. All is asked of the view at each call, and skipped where there is none.

namespace Lumora.Client.Table;

/// <summary>The exchange of three tiles.</summary>
public class ScmjChangeCardAniView : BaseBehaviour
{
    public virtual void Reset() { }
    public virtual void ShowCardByDir(Direction dir) { }
    public virtual void Play(int type, Action func, bool mustPlay) => func();
}
