namespace Lumora.Client.Framework;

public class AsyncImage : Image
{
    public virtual void SetAsyncUrl(string url, Action? doneAction = null) { }
}
