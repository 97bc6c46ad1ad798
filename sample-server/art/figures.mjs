// Silhouettes of people in the distance. Adults are 100 units tall, with their feet at 0, 0.
const MAN =
  '<circle cy="-91" r="8"/><path d="M-13-79Q0-85 13-79L16-42 11-41 9-62 9 0H2L0-36-2 0H-9L-9-62-11-41-16-42Z"/>';
const WOMAN =
  '<circle cy="-90" r="8"/><circle cx="-6" cy="-95" r="5"/><path d="M-10-78Q0-83 10-78L14-46 10-44 8-58 16 0H-16L-8-58-10-44-14-46Z"/>';
const CHILD =
  '<g transform="scale(.58)"><circle cy="-88" r="11"/><path d="M-12-74H12L16-40 11-39 9-50 9 0H2L0-28-2 0H-9L-9-50-11-39-16-40Z"/></g>';
const UMBRELLA =
  '<path d="M15-62V-122" stroke="currentColor" stroke-width="2.500"/><path d="M-24-112Q15-156 54-112 41-119 28-112 15-119 2-112-11-119-24-112Z"/>';
const CYCLIST =
  '<g fill="none" stroke="currentColor" stroke-width="3.500"><circle cx="-30" cy="-17" r="17"/><circle cx="34" cy="-17" r="17"/><path d="M-30-17L-12-46H22L34-17M-12-46L4-17H-30M4-17L22-46 18-58H26"/></g><circle cx="4" cy="-104" r="8"/><path d="M-16-54Q-16-86 0-94 10-92 12-84L24-62 20-58 4-74 0-52 8-40 2-16-4-18 0-38-14-48Z"/>';
const translateX = (x, figure) => `<g transform="translate(${x} 0)">${figure}</g>`;

export const FIGURES = {
  man: MAN,
  woman: WOMAN,
  umbrella: WOMAN + UMBRELLA,
  pair: translateX(-17, MAN) + translateX(17, WOMAN),
  apart: translateX(-60, MAN) + translateX(60, WOMAN),
  parent: translateX(-12, WOMAN) + translateX(20, CHILD),
  cyclist: CYCLIST,
  crew: translateX(-54, MAN) + translateX(-27, WOMAN) + MAN + translateX(27, MAN) + translateX(54, WOMAN),
};
