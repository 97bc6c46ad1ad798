type SlideStrip = { show(place: number): void };

const SLIDE_DURATION = 4000;

/**
 * Advances the slides of one kind of slider for as long as the app runs. A later slider takes over the running clock:
 * it keeps the timing, and the number of slides of the first slider.
 */
export function createSlideTimer() {
  let place = 0;
  let count = 0;
  let strip: SlideStrip | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;

  const turn = () => {
    place = place < count - 1 ? place + 1 : 0;
    strip?.show(place);
  };
  return {
    start(slides: number): void {
      if (timer || slides === 0) return;
      count = slides;
      timer = setInterval(turn, SLIDE_DURATION);
    },
    /** Lets the clock advance this strip. Returns a function that detaches it. */
    attach(newStrip: SlideStrip): () => void {
      strip = newStrip;
      return () => {
        if (strip === newStrip) strip = undefined;
      };
    },
    /** The next turn continues from this slide. */
    goOnFrom(chosen: number): void {
      place = chosen;
    },
  };
}
