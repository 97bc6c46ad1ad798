/** Shows one of its slides. */
type SlideStrip = { show(place: number): void };

const SLIDE_TIME = 4000;

/**
 * Turns the slides of one kind of slider until the app ends. A slider that comes later takes over the running clock:
 * its slides turn at the same moments, and as many of them as the first slider had.
 */
export function slideClock() {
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
      timer = setInterval(turn, SLIDE_TIME);
    },
    /** Turns the slides of this strip from now on. Answers with a function that lets go of it. */
    attach(newStrip: SlideStrip): () => void {
      strip = newStrip;
      return () => {
        if (strip === newStrip) strip = undefined;
      };
    },
    /** Somebody has chosen a slide; the next turn goes on from there. */
    goOnFrom(chosen: number): void {
      place = chosen;
    },
  };
}
