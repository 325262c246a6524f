namespace Lumora.Engine; static class Empty;
