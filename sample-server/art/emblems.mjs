/**
 * Two-colour emblems for posters. They are centred on the origin, and extend up to 100 units from it. A poster gets the
 * first emblem whose `words` match the start of a word in the plot.
 */
const EMBLEMS = [
  {
    words: /tea\b|chai|coffee|cups?\b|kettle|snacks/,
    draw: (mainColour, detailColour) =>
      `<path d="M-46-12H34V18Q34 54-6 54T-46 18Z" fill="${mainColour}"/><path d="M34-4Q62-4 56 16T30 30" fill="none" stroke="${mainColour}" stroke-width="9"/><rect x="-62" y="60" width="112" height="8" rx="4" fill="${mainColour}"/><path d="M-26-26q-12-16 0-30t0-30M-4-26q-12-16 0-30t0-30M18-26q-12-16 0-30t0-30" fill="none" stroke="${detailColour}" stroke-width="6" stroke-linecap="round"/>`,
  },
  {
    words: /letter|post(man)?\b|publisher|novel|chapter|notebook|diary/,
    draw: (mainColour, detailColour) =>
      `<rect x="-70" y="-46" width="140" height="94" rx="5" fill="${mainColour}"/><path d="M-70-42L0 14 70-42" fill="none" stroke="${detailColour}" stroke-width="7"/><path d="M-66 46L-18 2M66 46L18 2" stroke="${detailColour}" stroke-width="5"/><circle cy="14" r="15" fill="${detailColour}"/>`,
  },
  {
    words: /keys?\b|lock|safe|bank|robbery|heist|stole|vanish|diamond|stone/,
    draw: (mainColour, detailColour) =>
      `<circle cy="-44" r="34" fill="none" stroke="${mainColour}" stroke-width="15"/><path d="M-7-12H7V74H-7Z" fill="${mainColour}"/><path d="M7 34H34V47H7ZM7 58H26V71H7Z" fill="${mainColour}"/><circle cy="-44" r="9" fill="${detailColour}"/>`,
  },
  {
    words: /flower|roses?\b|bloom|garden|florist|wedding|bride/,
    draw: (mainColour, detailColour) =>
      `<path d="M0 78Q8 30 0-10" stroke="${detailColour}" stroke-width="7" fill="none"/><path d="M2 40Q34 16 46 34 30 56 2 50ZM-1 56Q-32 36-44 54-28 72-1 66Z" fill="${detailColour}"/>${[0, 60, 120, 180, 240, 300].map((angle) => `<ellipse transform="translate(0 -34) rotate(${angle})" cy="-22" rx="17" ry="25" fill="${mainColour}"/>`).join('')}<circle cy="-34" r="15" fill="${detailColour}"/>`,
  },
  {
    words: /music|sing|song|harp|drum|conductor|listener|ear\b/,
    draw: (mainColour, detailColour) =>
      `<circle r="72" fill="${mainColour}"/><g fill="none" stroke="${detailColour}" opacity=".6"><circle r="60"/><circle r="51"/><circle r="42"/><circle r="33"/></g><circle r="25" fill="${detailColour}"/><circle r="5" fill="${mainColour}"/>`,
  },
  {
    words: /train|tram|bus\b|road|ticket|route|passenger|driver/,
    draw: (mainColour, detailColour) =>
      `<rect x="-54" y="-72" width="108" height="126" rx="20" fill="${mainColour}"/><rect x="-42" y="-52" width="84" height="46" rx="6" fill="${detailColour}"/><circle cx="-30" cy="22" r="11" fill="${detailColour}"/><circle cx="30" cy="22" r="11" fill="${detailColour}"/><path d="M-36 54L-54 80M36 54L54 80" stroke="${mainColour}" stroke-width="9"/>`,
  },
  {
    words: /bat\b|team|match|coach|football|cricket|league|ring\b/,
    draw: (mainColour, detailColour) =>
      `<circle r="64" fill="${mainColour}"/><path d="M-36-53Q4 0-36 53M36-53Q-4 0 36 53" fill="none" stroke="${detailColour}" stroke-width="5"/><path d="M-28-38l9 2M-20-20l10 0M-17 0h10M-20 20h10M-28 38l9-2M28-38l-9 2M20-20h-10M17 0H7M20 20H10M28 38l-9-2" stroke="${detailColour}" stroke-width="4"/>`,
  },
  {
    words: /fish|boat|sea\b|river|lake|flood|rain|water|tide/,
    draw: (mainColour, detailColour) =>
      `<path d="M-66 4Q-16-52 38-4L70-34V40L38 10Q-16 58-66 4Z" fill="${mainColour}"/><circle cx="-36" cy="-4" r="6" fill="${detailColour}"/><path d="M-14-22Q2 4-14 28M6-18Q20 4 6 24" fill="none" stroke="${detailColour}" stroke-width="5"/>`,
  },
  {
    words: /bell|call|phone|rings|night|sleep|dream|moon|midnight/,
    draw: (mainColour, detailColour) =>
      `<path d="M18-76A76 76 0 1 0 76 22 60 60 0 1 1 18-76Z" fill="${mainColour}"/><path d="M50-58l6 14 15 1-12 9 4 15-13-8-13 8 4-15-12-9 15-1Z" fill="${detailColour}"/><circle cx="22" cy="-12" r="5" fill="${detailColour}"/>`,
  },
  {
    words: /house|home|door|lane|shop|street|village|kitchen|cook/,
    draw: (mainColour, detailColour) =>
      `<path d="M-66-4L0-66 66-4H50V64H-50V-4Z" fill="${mainColour}"/><path d="M-15 64V20Q0 0 15 20V64Z" fill="${detailColour}"/><rect x="-38" y="4" width="16" height="18" fill="${detailColour}"/><rect x="22" y="4" width="16" height="18" fill="${detailColour}"/>`,
  },
  {
    words: /./,
    draw: (mainColour, detailColour) =>
      `<path d="M-78 0Q0-68 78 0 0 68-78 0Z" fill="${mainColour}"/><circle r="29" fill="${detailColour}"/><circle r="12" fill="${mainColour}"/><path d="M-52-46L-64-62M-20-58L-25-78M20-58L25-78M52-46L64-62" stroke="${mainColour}" stroke-width="7" stroke-linecap="round"/>`,
  },
];

export const findEmblem = (plot) =>
  EMBLEMS.find(({ words }) => new RegExp(`\\b(?:${words.source})`).test(plot.toLowerCase()));
