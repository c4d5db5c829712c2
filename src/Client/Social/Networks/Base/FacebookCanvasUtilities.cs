namespace Vantorel;

/// <summary>For the edition that lives in a page of a browser.</summary>
public static class FacebookCanvasUtilities
{
    // The page may be slower than the game in it.
    const string ScrollLock = """
        (function lock() {
            var player = document.getElementById("player");
            if (!player) { setTimeout(lock, 2000); return; }
            function keep(event) {
                event = event || window.event;
                var direction = event.wheelDelta ? event.wheelDelta / 120 : -(event.detail || 0) / 3;
                if (event.wheelDelta && window.opera) direction = -direction;
                if (event.preventDefault) event.preventDefault();
                event.returnValue = false;
            }
            if (player.addEventListener) {
                player.addEventListener("DOMMouseScroll", keep, false);
                player.addEventListener("mousewheel", keep, false);
            } else if (player.attachEvent) {
                player.attachEvent("onmousewheel", keep);
            } else {
                alert("Add handler is not supported");
            }
        })();
        """;

    /// <summary>The page stands still while the wheel turns over the game.</summary>
    public static void InsertScrollLock()
    {
        wzLog.Debug("FacebookCanvasUtilities -> InsertScrollLock", "Injecting scroll lock");
        OutsideNetworks.get.Pages.Run(ScrollLock);
    }
}
