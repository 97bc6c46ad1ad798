type Slider = { show(index: number): void };

const SLIDE_INTERVAL = 4000;

/**
 * Creates a timer that several sliders use, one after the other. Once started, it never stops, and keeps its slide
 * count, even if a later slider has more or fewer slides.
 */
export function createSlideTimer() {
  let index = 0;
  let count = 0;
  let slider: Slider | undefined;
  let timer: ReturnType<typeof setInterval> | undefined;

  const advance = () => {
    index = index < count - 1 ? index + 1 : 0;
    slider?.show(index);
  };
  return {
    start(slideCount: number): void {
      if (timer || slideCount === 0) return;
      count = slideCount;
      timer = setInterval(advance, SLIDE_INTERVAL);
    },
    /** Advances this slider from now on. Returns a function that detaches it. */
    attach(newSlider: Slider): () => void {
      slider = newSlider;
      return () => {
        if (slider === newSlider) slider = undefined;
      };
    },
    /** Sets the current slide, from which the timer continues. */
    setCurrentIndex(newIndex: number): void {
      index = newIndex;
    },
  };
}
