/*
 * Pins down the numbers of the seeded generators, since the same seed must go on giving the same
 * draws. They are compared with fixed lists and with System.Random, and Index, which counts the
 * draws, shows whether a call used up a number. Further tests cover the record of draws,
 * RandomPicker, which draws from a generator it is given, and the unseeded generator on a foreign
 * thread.
 */
using MorvelUtils.Math;

namespace MorvelUtils.Tests;

public class RandomGeneratorTests
{
    [Fact]
    public void A_seed_always_gives_the_same_percentages()
    {
        var random = new RandomGeneratorByFixedSeed(1);

        // Lazy: the numbers are drawn when the assertion walks through them, so Index is 10 only
        // after it.
        var drawn = Enumerable.Range(0, 10).Select(_ => random.GetRandomPercentage());

        Assert.Equal([24, 11, 46, 77, 65, 43, 35, 94, 10, 64], drawn);
        Assert.Equal(10, random.Index);
    }

    [Fact]
    public void The_samples_of_seed_zero_are_the_known_ones()
    {
        var random = new SubtractiveGenerator(0);

        Assert.Equal([1559595546, 1755192844, 1649316166], Enumerable.Range(0, 3).Select(_ => random.NextSample()));
    }

    // The standard library keeps the same sequence for old programs' sake: a second opinion on all the arithmetic.
    [Theory]
    [InlineData(0)]
    [InlineData(-5)]
    [InlineData(161803398)]
    [InlineData(161803399)]
    [InlineData(int.MaxValue)]
    [InlineData(int.MinValue)]
    public void Draws_of_every_width_agree_with_the_standard_library(int seed)
    {
        var ours = new RandomGeneratorByFixedSeed(seed);
        var reference = new Random(seed);

        for (var i = 0; i < 500; i++)
        {
            // Three widths: 100, exactly int.MaxValue, and 4,000,000,000, which no int can hold.
            // Both generators go on from where the last draw left them, so one call that used up a
            // different number of samples would upset all that follow.
            Assert.Equal(reference.Next(0, 100), ours.GetRandom(0, 100));
            Assert.Equal(reference.Next(-7, int.MaxValue - 7), ours.GetRandom(-7, int.MaxValue - 7));
            Assert.Equal(reference.Next(-2000000000, 2000000000), ours.GetRandom(-2000000000, 2000000000));
        }
    }

    [Fact]
    public void An_empty_range_draws_and_a_reversed_one_does_not()
    {
        var random = new RandomGeneratorByFixedSeed(1);

        // A reversed range gives its lower bound, a negative maximum gives 0, and neither uses up
        // a number.
        Assert.Equal(4, random.GetRandom(4, 3));
        Assert.Equal(0, random.GetRandom(-1));
        Assert.Equal(0, random.Index);

        // An empty range has one possible answer but still uses up a number, so the next draw is
        // 11 and not 24.
        Assert.Equal(3, random.GetRandom(3, 3));
        Assert.Equal(1, random.Index);
        Assert.Equal(11, random.GetRandomPercentage()); // the second number of this seed
    }

    [Fact]
    public void Recorded_draws_are_handed_out_once()
    {
        var random = new RandomGeneratorByFixedSeed(7);
        // Drawn before the recording starts, so it is missing from the record, which therefore
        // begins at index 1.
        random.GetRandomPercentage();
        random.StartRecordingUsedRandom();
        random.GetRandom(5);
        random.GetRandom(2, 9);

        // Lower bound, upper bound, index and seed: GetRandom(5) is recorded as the range from 0
        // to 5.
        Assert.Equal([new(0, 5, 1, 7), new(2, 9, 2, 7)], random.GetUsedRandoms());

        // Handing out the record also ended it, so this draw leaves no trace.
        random.GetRandomPercentage();
        Assert.Empty(random.GetUsedRandoms());
    }

    [Theory]
    [InlineData(2, "abc", 2)]
    [InlineData(3, "abc", 3)]
    [InlineData(0, "ab", 1)] // the loop always picks once
    [InlineData(0, "", 0)]
    public void The_picker_takes_distinct_elements_in_their_order(int toPick, string candidates, int expected)
    {
        var random = new RandomGeneratorByFixedSeed(3);

        var picked = RandomPicker.Instance.GetSomeOfCandidates(toPick, candidates.ToList(), random);

        Assert.Equal(expected, picked.Count);
        // The candidates are in alphabetical order, so sorted means that their order was kept.
        Assert.Equal(picked.Distinct().Order(), picked);
        // Nothing is drawn exactly when all candidates are taken, as with 3 of "abc" or with none
        // at all.
        Assert.Equal(expected == candidates.Length, random.Index == 0);
    }

    [Fact]
    public void A_thread_that_never_made_a_generator_can_draw()
    {
        var random = new RandomGenerator();
        // Lies outside the range, so a thread that drew nothing fails the test.
        var drawn = -1;

        var thread = new Thread(() => drawn = random.GetRandom(10, 20));
        thread.Start();
        thread.Join();

        Assert.InRange(drawn, 10, 19);
    }
}
