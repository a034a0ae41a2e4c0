/*
 * Opens a speaker twice, the first closed before the second; Play must return a voice even where
 * no sound card is present.
 */
using Quorvex;

namespace Engine.Tests;

public sealed class SpeakerTests
{
    [Fact]
    public void The_sound_card_opens_again_for_the_next_engine_and_may_be_missing()
    {
        var sound = Sound.Read("silence", SoundPacker.Pack(new float[Sound.Rate / 10]))!;
        for (var i = 0; i < 2; i++)
        {
            using var speaker = new Speaker();
            Assert.NotNull(speaker.Play(sound, 1, false));
        }
    }
}
