import { createRandom } from '../catalogue/random.mjs';
import { drawLabel, layOutTitle } from './lettering.mjs';
import { PALETTES } from './palettes.mjs';
import { SCENES, drawSky } from './scenes.mjs';
import { createSvg } from './svg.mjs';

const SHIRTS = ['#E5383B', '#1D6FD1', '#F5A300', '#0FA37F', '#8338EC', '#F25C9A', '#11B5C9', '#FF6B1A'];
const getShirtColour = (team) => createRandom(`shirt of ${team}`).pick(SHIRTS);

/** The ball of each sport, or a hand for Kabaddi. */
const SYMBOLS = {
  Cricket:
    '<circle r="50" fill="#C1121F"/><path d="M-14-48Q14 0-14 48M-4-50Q24 0-4 50" fill="none" stroke="#fff" stroke-width="3.500" stroke-dasharray="5 4"/>',
  Football:
    '<circle r="50" fill="#fff"/><path d="M0-20L19-6 12 16H-12L-19-6Z" fill="#15131A"/><path d="M0-20V-48M19-6L46-18M12 16L30 40M-12 16L-30 40M-19-6L-46-18" stroke="#15131A" stroke-width="4"/><path d="M-14-48H14L0-36ZM46-20L49 8 36-4ZM32 38L10 49 14 34ZM-32 38L-10 49-14 34ZM-46-20L-49 8-36-4Z" fill="#15131A"/>',
  Kabaddi:
    '<circle r="50" fill="#FFC93C"/><path d="M-22 30Q-30-6-14-8V-28q0-8 7-8t7 8v-6q0-8 7-8t7 8v8q0-7 7-7t7 7V12Q28 34 12 40H-12Z" fill="#7A1F1B"/>',
};
const CUP =
  '<path d="M-44-70H44Q44 6 8 18V44H30V60H-30V44H-8V18Q-44 6-44-70Z" fill="#FFD45E"/><path d="M-44-58H-70Q-70-14-30-10M44-58H70Q70-14 30-10" fill="none" stroke="#FFD45E" stroke-width="9"/><path d="M-26-62Q-24-10-8 6" stroke="#fff" stroke-width="7" fill="none" opacity=".7"/>';

/** Draws a match in the colours of both teams, or a tournament as a cup in a stadium. */
export function drawSportsPicture(record, w, h) {
  const unit = Math.min(w, h * 0.9);
  return createSvg(
    w,
    h,
    record.matches ? drawTournament(record, { w, h, unit }) : drawMatch(record, { w, h, unit }),
  );
}

function drawMatch(
  { teams: [home, away], sports_category, tournament_name, format, strimzo_id },
  { w, h, unit },
) {
  const id = `m${strimzo_id.slice(0, 6)}`;
  const isWide = w > h;
  const homeHalf = isWide ? `M0 0H${w * 0.58}L${w * 0.42} ${h}H0Z` : `M0 0H${w}V${h * 0.4}L0 ${h * 0.6}Z`;
  const stripes = Array.from(
    { length: 12 },
    (_, i) =>
      `<path d="M${i * w * 0.14 - w * 0.3} ${h}L${i * w * 0.14} 0h${w * 0.05}L${i * w * 0.14 - w * 0.25} ${h}Z" fill="#fff" opacity=".07"/>`,
  ).join('');
  const drawTeamName = (team, x, y) => {
    const nameText = layOutTitle(team.toUpperCase(), {
      font: 'heading',
      width: isWide ? w * 0.34 : w * 0.8,
      maxHeight: isWide ? h * 0.34 : h * 0.19,
      stacked: true,
    });
    return `<g fill="#fff" transform="translate(${x} ${y - nameText.height / 2})">${nameText.markup}</g>`;
  };
  const names = isWide
    ? drawTeamName(home, w * 0.06, h * 0.48) + drawTeamName(away, w * 0.6, h * 0.48)
    : drawTeamName(home, w * 0.1, h * 0.24) + drawTeamName(away, w * 0.1, h * 0.77);
  return `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#000" stop-opacity="0"/><stop offset="1" stop-color="#000" stop-opacity=".55"/></linearGradient>
<rect width="${w}" height="${h}" fill="${getShirtColour(away) === getShirtColour(home) ? '#222B45' : getShirtColour(away)}"/><path d="${homeHalf}" fill="${getShirtColour(home)}"/>${stripes}<rect width="${w}" height="${h}" fill="url(#${id})"/><g class="words">${names}</g>
<g transform="translate(${w / 2} ${h / 2}) scale(${unit / 430})"><circle r="62" fill="#100721" opacity=".5"/>${SYMBOLS[format]}</g>
<g class="words" fill="#fff" opacity=".85">${drawLabel([tournament_name, sports_category].filter(Boolean).join(' · ').toUpperCase(), { x: w / 2, y: h - 26, size: 14, font: 'narrow', spacing: 0.08, maxWidth: w * 0.9 })}</g>`;
}

function drawTournament({ name, format, sports_category, strimzo_id }, { w, h, unit }) {
  const random = createRandom(name);
  const palette = PALETTES[random.pick(['night', 'violet', 'steel'])];
  const canvas = { w, h, unit, horizon: h * 0.56, palette, random, id: `t${strimzo_id.slice(0, 6)}` };
  const width = Math.min(w * 0.84, h * 0.95);
  const titleText = layOutTitle(name.toUpperCase(), {
    font: 'heading',
    width,
    maxHeight: h * 0.2,
    stacked: true,
  });
  return `${drawSky(canvas)}${SCENES.stadium(canvas)}<g transform="translate(${w / 2} ${h * 0.42}) scale(${unit / 290})">${CUP}</g><g class="words"><rect y="${h * 0.6}" width="${w}" height="${h * 0.4}" fill="${palette.land[2]}" opacity=".55"/>
<g fill="#fff" transform="translate(${(w - width) / 2} ${h * 0.68})">${titleText.markup}</g><g fill="${palette.accent}">${drawLabel(`${format} · ${sports_category}`.toUpperCase(), { x: w / 2, y: h * 0.93, size: 16, font: 'narrow', spacing: 0.1 })}</g></g>`;
}
