/*
 * Drives one UIFormProxy for UIFormBlurScreen through orders of setup, show, hide and close, and
 * checks its status, the form it holds and what it reports. The constructor fetches the proxy from
 * the form manager and writes "gone" into a shared list whenever hiding completes; queued work
 * writes into the same list, so its order tells what ran when. Hiding takes frames, so most tests
 * let the form settle before they look at the result.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>A form is set up, shown, hidden and closed in any order that tools come up with.</summary>
public sealed class FormProxyTests : FormTest
{
    readonly UIFormProxy proxy;
    readonly List<string> done = [];

    public FormProxyTests()
    {
        // No form has to exist yet: work can be queued on the proxy before the first show creates
        // one.
        proxy = UIFormManager.Instance.GetFormProxy(typeof(UIFormBlurScreen));
        proxy.HideFormCompleted.Subscribe(_ => done.Add("gone"));
    }

    [Fact]
    public void Work_on_a_form_is_done_before_it_is_seen_and_the_rest_frame_by_frame()
    {
        Work("a");
        Work("later 1", later: true);
        Work("b");
        Work("later 2", later: true);
        Assert.Empty(done);
        proxy.ShowOrHide(true, afterFormCreatedCallback: _ => done.Add("made"));
        // The creation callback comes first, then the plain work in the order it was queued, all
        // within the call to ShowOrHide. Work marked to skip a frame waits, even where it was
        // queued before plain work.
        Assert.Equal(["made", "a", "b"], done);
        Frames(1);
        Assert.Equal("later 1", done[^1]);
        // What comes in between takes nothing away from what waits.
        Work("c");
        // The form is already there, so plain work runs at once and overtakes "later 2", which
        // still gets its own frame.
        Assert.Equal("c", done[^1]);
        Frames(1);
        Assert.Equal("later 2", done[^1]);
    }

    [Fact]
    public void A_hidden_form_comes_back_as_it_was()
    {
        proxy.ShowOrHide(true);
        var form = proxy.FormInstance!;
        Settle();
        proxy.ShowOrHide(false);
        // Hiding is only begun here; the object goes inactive once the frames of Settle have
        // passed.
        Assert.Equal(UIFormProxy.ProxyStatus.waitingForHide, proxy.StatusState);
        Settle();
        Assert.Equal((UIFormProxy.ProxyStatus.formHidden, false), (proxy.StatusState, form.Object.Active));
        proxy.ShowOrHide(true);
        Settle();
        Assert.Equal((UIFormProxy.ProxyStatus.formFilled, true), (proxy.StatusState, form.IsIdleState()));
        Assert.Same(form, proxy.FormInstance);
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(true, 0)]
    [InlineData(false, 0)]
    public void A_form_shown_while_it_hides_stays(bool wasThere, int framesBetween)
    {
        proxy.ShowOrHide(true);
        if (wasThere)
            Settle();
        proxy.ShowOrHide(false);
        Frames(framesBetween, 1 / 60.0);
        proxy.ShowOrHide(true);
        Settle();
        Assert.True(proxy.FormInstance!.Object.ActiveInTree);
        Assert.Equal(1, proxy.FormInstance.Object.Get<CanvasGroup>()!.Alpha);
        // A hide that is overtaken by a show must not report completion, or listeners would take a
        // visible form for gone.
        Assert.Empty(done);
    }

    /// <summary>Whether it is shown, hidden, hiding, or was never there.</summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("show", false)]
    [InlineData("show", true)]
    [InlineData("show hide", false)]
    [InlineData("show hide settle", false)]
    public void A_closed_form_goes_for_good(string before, bool immediately)
    {
        // Splitting the empty string gives one empty step, which is skipped, so in that case the
        // proxy is closed without ever having had a form.
        foreach (var step in before.Split(' '))
            if (step == "settle")
                Settle();
            else if (step != "")
                proxy.ShowOrHide(step == "show");
        // The case that settles after hiding has already reported "gone"; clearing leaves only
        // what closing reports.
        done.Clear();
        proxy.Close(immediately);
        // Closing twice must be harmless and still report once.
        proxy.Close();
        Assert.True(!immediately || proxy.StatusState == UIFormProxy.ProxyStatus.formDestroyed);
        Settle();
        // A destroyed proxy stays destroyed: showing it again neither changes its status nor
        // brings up a form.
        proxy.ShowOrHide(true);
        Settle();
        Assert.Equal(UIFormProxy.ProxyStatus.formDestroyed, proxy.StatusState);
        Assert.Equal(["gone"], done);
        Assert.Null(Shown<UIFormBlurScreen>());
    }

    /// <summary>Those who fill a form may find that it is not wanted after all.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_form_that_goes_while_it_is_filled_is_never_seen(bool closes, bool duringSetup)
    {
        // Setup work queued before the show runs while the form is being filled, whereas the other
        // branch leaves from within the creation callback, before any such work.
        if (duringSetup)
            proxy.Setup((_, _) => Go());
        proxy.ShowOrHide(true, afterFormCreatedCallback: _ =>
        {
            if (!duringSetup)
                Go();
        });
        Settle();
        Assert.Equal(closes ? UIFormProxy.ProxyStatus.formDestroyed : UIFormProxy.ProxyStatus.formHidden, proxy.StatusState);
        Assert.Equal(["gone"], done);
        Assert.Null(Shown<UIFormBlurScreen>());

        void Go()
        {
            if (closes)
                proxy.Close();
            else
                proxy.ShowOrHide(false);
        }
    }

    [Fact]
    public void A_form_is_placed_once()
    {
        // A canvas name that is not found leaves the form without a parent. The next show without
        // a name places it on the active canvas, and from then on even a valid other name no
        // longer moves it.
        proxy.ShowOrHide(true, "NoSuchCanvas");
        Assert.Null(proxy.FormInstance!.Object.Parent);
        proxy.ShowOrHide(false);
        proxy.ShowOrHide(true);
        var canvas = proxy.FormInstance.Object.Parent;
        Assert.Same(UIFormManager.Instance.GetActiveCanvas().Object, canvas);
        proxy.ShowOrHide(false);
        proxy.ShowOrHide(true, UIFormManager.TOP_CANVAS);
        Assert.Same(canvas, proxy.FormInstance.Object.Parent);
    }

    void Work(string what, bool later = false) => proxy.Setup((_, _) => done.Add(what), skipFrameOnExecution: later);
}
