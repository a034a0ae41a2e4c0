using Quorvex;

namespace Engine.Tests;

public class JsonTests
{
    [Fact]
    public void Objects_are_written_as_they_are_declared()
    {
        var text = Json.Write(new Result { Watched = true, Name = "Ärger & +1 龍", Rewards = [new() { Amount = 3 }] });
        Assert.Equal("""{"Name":"Ärger & +1 龍","Watched":true,"Score":0.5,"Rewards":[{"Category":"","Amount":3}]}""", text);
        Assert.True(Json.TryRead<Result>(text, out var read));
        Assert.Equal(text, Json.Write(read));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{")]
    [InlineData("""{"Watched":"perhaps"}""")]
    public void What_does_not_fit_is_no_value(string text) => Assert.False(Json.TryRead<Result>(text, out _));

    private class Named
    {
        public string Name = "";
    }

    private sealed class Result : Named
    {
        public bool Watched;
        public double Score = 0.5;
        public List<Reward> Rewards = [];
        public int Count => Rewards.Count;
    }

    private sealed class Reward
    {
        public string Category = "";
        public int Amount;
    }
}
