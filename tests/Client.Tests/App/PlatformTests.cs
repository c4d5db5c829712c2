/*
 * Checks the reading and writing of web addresses, and how a hard press on a touch screen shortens
 * the delays for clicks. These are direct calls on helpers, with no engine or services started.
 */
using System.Numerics;

namespace Vantorel.Tests;

public class PlatformTests
{
    /// <summary>
    /// In the first query the value of a is decoded and trimmed to "b c", and the later a is
    /// ignored. Both d, without a sign, and e, with two, get an empty value. An empty query still
    /// gives one pair, with an empty key.
    /// </summary>
    [Theory]
    [InlineData("?a= b%20c &d&e=1=2&a=later", "a:b c d: e:")]
    [InlineData("", ":")]
    public void A_query_keeps_the_first_value_of_a_key(string query, string parameters) =>
        Assert.Equal(parameters, string.Join(' ', WebUtils.parse_query(query).Select(p => $"{p.Key}:{p.Value}")));

    [Fact]
    public void Addresses_are_read_and_written()
    {
        Assert.Equal("x y", WebUtils.parseURL("vantorel://?data=x%20y")["data"]);
        // A second question mark makes the address unreadable, and the result is empty.
        Assert.Empty(WebUtils.parseURL("http://a?b=1?c=2"));
        Assert.Equal("a=x%20%26&b=", WebUtils.toQueryString([new("a", "x &"), new("b", "")]));
        Assert.Equal([true, false, false], new[] { "http://a/b.png?x", "http://a/b.PNG", "" }.Select(WebUtils.check_supported_external_image));
    }

    [Fact]
    public void A_hard_press_speeds_clicks_up_where_it_is_felt()
    {
        var touch = new iOSForceTouchSingleton();
        Assert.Equal((0f, 0f, 0.15f, 0.5f), Delays());
        touch.IsForceTouchAvailable = true;
        touch.SetMaximumForce(6.67f);
        touch.SetForce(1.5f);
        var told = 0;
        touch.ForceTouch.Subscribe(_ => told++);
        touch.BroadcastForceTouchIfNeeded(Vector3.Zero);
        // A force of 1.5 out of 6.67 is too light to be told. The full force is told once, though
        // it is broadcast twice.
        Assert.Equal(0, told);
        touch.SetForce(6.67f);
        touch.BroadcastForceTouchIfNeeded(Vector3.Zero);
        touch.BroadcastForceTouchIfNeeded(Vector3.Zero);
        Assert.Equal(1, told);
        Assert.Equal((0f, -0.1f, 0.01f, 0.1f), Delays());

        (float, float, float, float) Delays() =>
            (touch.GetUITouchSpeedUpDelay(), touch.GetTouchSpeedUpDelay(), touch.GetTouchPreIdleDelay(), touch.GetTouchIdleDelay());
    }
}
