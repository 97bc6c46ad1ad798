/**
 * Backgrounds for pictures. The functions in `SCENES` take a canvas { w, h, unit, horizon, palette, random, id }, and
 * return markup. `horizon` is measured from the top, and objects are sized relative to `unit`. `id` is a prefix for
 * the IDs of gradients and clip paths, so that several pictures can be combined. If `hasRailway` is false, `rails` only
 * draws the landscape.
 */

/** Rounds a number for the markup. */
const n = (value) => value.toFixed(1);
const drawRect = (x, y, w, h, fill, attributes = '') =>
  `<rect x="${n(x)}" y="${n(y)}" width="${n(w)}" height="${n(h)}" fill="${fill}"${attributes}/>`;
const drawCircle = (x, y, r, fill, attributes = '') =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="${fill}"${attributes}/>`;
const repeat = (count, draw) => Array.from({ length: count }, (_, index) => draw(index)).join('');

export function drawSky({ w, h, palette, id }) {
  const [top, middle, low] = palette.sky;
  return `<linearGradient id="${id}sky" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".5" stop-color="${middle}"/><stop offset=".85" stop-color="${low}"/></linearGradient>
<rect width="${w}" height="${h}" fill="url(#${id}sky)"/>`;
}

function drawSun(
  { w, unit, horizon, palette, random, id },
  {
    x = w * random.between(0.3, 0.7),
    y = horizon - unit * random.between(0.1, 0.5),
    r = unit * random.between(0.1, 0.26),
  } = {},
) {
  return `<radialGradient id="${id}sun"><stop stop-color="${palette.sun}" stop-opacity=".75"/><stop offset="1" stop-color="${palette.sun}" stop-opacity="0"/></radialGradient>
${drawCircle(x, y, r * 2.6, `url(#${id}sun)`)}${drawCircle(x, y, r, palette.sun)}`;
}

const drawStars = ({ w, horizon, random }, count = 50) =>
  repeat(count, () =>
    drawCircle(
      random.between(0, w),
      random.between(0, horizon * 0.8),
      random.between(0.5, 1.7),
      '#fff',
      ` opacity="${n(random.between(0.3, 0.9))}"`,
    ),
  );

const drawBirds = ({ w, horizon, random }, colour) => {
  const [x, y] = [random.between(w * 0.2, w * 0.7), horizon * random.between(0.25, 0.5)];
  return repeat(5, (i) => {
    const [bx, by, s] = [
      x + i * 17 + random.between(-5, 5),
      y + random.between(-14, 14),
      random.between(4, 8),
    ];
    return `<path d="M${n(bx - s)} ${n(by - s / 2)}q${n(s / 2)} ${n(-s / 3)} ${n(s)} ${n(s / 2)}q${n(s / 2)} ${n(-s)} ${n(s)} ${n(-s / 2)}" fill="none" stroke="${colour}" stroke-width="1.6"/>`;
  });
};

/** Draws a mountain ridge from two waves and some noise. */
function drawRidge({ w, h, random }, y, rise, colour, steps = 14) {
  const phase = random.between(0, 6);
  const points = Array.from({ length: steps + 1 }, (_, i) => {
    const height =
      Math.abs(Math.sin(i * 0.9 + phase)) * 0.6 +
      Math.abs(Math.sin(i * 2.3 + phase * 2)) * 0.3 +
      random.between(0, 0.2);
    return `${n((i / steps) * w)} ${n(y - rise * height)}`;
  });
  return `<path d="M0 ${h}L${points.join('L')}L${w} ${h}Z" fill="${colour}"/>`;
}

function drawMountains(canvas) {
  const { w, unit, horizon, palette } = canvas;
  const drawHaze = (y) =>
    `<rect y="${n(y)}" width="${w}" height="${n(unit * 0.2)}" fill="url(#${canvas.id}sky)" opacity=".22"/>`;
  return [
    drawSun(canvas),
    drawRidge(canvas, horizon, unit * 0.5, palette.land[0], 9),
    drawHaze(horizon - unit * 0.1),
    drawRidge(canvas, horizon + unit * 0.12, unit * 0.34, palette.land[1], 11),
    drawRidge(canvas, horizon + unit * 0.3, unit * 0.2, palette.land[2], 16),
    drawBirds(canvas, palette.land[2]),
  ].join('');
}

function drawDunes(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const drawDune = (y, colour, bend) =>
    `<path d="M0 ${n(y)}C${n(w * 0.3)} ${n(y - bend)} ${n(w * 0.55)} ${n(y + bend)} ${w} ${n(y - bend * 0.7)}V${h}H0Z" fill="${colour}"/>`;
  return [
    drawSun(canvas),
    drawDune(horizon, palette.land[0], unit * 0.12),
    drawDune(horizon + unit * 0.1, palette.land[1], -unit * 0.14),
    drawDune(horizon + unit * 0.27, palette.land[2], unit * random.between(0.08, 0.16)),
  ].join('');
}

function drawSea(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const x = w * random.between(0.35, 0.65);
  const glitter = repeat(16, (i) => {
    const width = w * (0.34 - i * 0.012) * random.between(0.4, 1);
    return drawRect(
      x - width / 2 + random.between(-12, 12),
      horizon + 6 + i * 9,
      width,
      2.6,
      palette.sun,
      ` rx="1.300" opacity="${n(0.75 - i * 0.035)}"`,
    );
  });
  const boat = `<g transform="translate(${n(w * (random.pick([0.12, 0.88]) + random.between(-0.03, 0.03)))} ${n(horizon + 30)})" fill="${palette.land[2]}"><path d="M-34 0Q0 12 34 0L26 12H-26Z"/><path d="M-2-2V-50L24-8Z"/><path d="M-5-4V-40L-22-8Z" opacity=".8"/></g>`;
  return `${drawSun(canvas, { x, y: horizon - unit * 0.08, r: unit * 0.17 })}${drawRidge(canvas, horizon, unit * 0.09, palette.land[0], 12)}
<rect y="${n(horizon)}" width="${w}" height="${n(h - horizon)}" fill="${palette.land[1]}"/>${glitter}${boat}${drawBirds(canvas, palette.land[2])}`;
}

function drawBuildings(canvas, y, maxHeight, colour, windowColour) {
  const { w, unit, h, random } = canvas;
  let x = -10;
  let markup = '';
  while (x < w) {
    const width = random.between(unit * 0.07, unit * 0.15);
    const top = y - maxHeight * random.between(0.35, 1);
    markup += drawRect(x, top, width + 1, h - top, colour);
    const roof = random.integer(0, 4);
    if (roof === 0)
      markup +=
        drawRect(x + width * 0.3, top - 12, width * 0.3, 12, colour) +
        drawRect(x + width * 0.44, top - 30, 1.5, 20, colour);
    if (roof === 1)
      markup += `<path d="M${n(x)} ${n(top + 1)}q${n(width / 2)} ${n(-width * 0.9)} ${n(width)} 0Z" fill="${colour}"/>`;
    if (windowColour) {
      for (let wy = top + 9; wy < y + 30; wy += 12) {
        for (let wx = x + 5; wx < x + width - 6; wx += 9) {
          if (random.boolean(0.3))
            markup += drawRect(wx, wy, 4, 6, windowColour, ` opacity="${n(random.between(0.4, 1))}"`);
        }
      }
    }
    x += width;
  }
  return markup;
}

function drawCity(canvas) {
  const { unit, horizon, palette } = canvas;
  return [
    drawStars(canvas, 30),
    drawSun(canvas, { y: horizon - unit * 0.46, r: unit * 0.13 }),
    drawBuildings(canvas, horizon, unit * 0.45, palette.land[0]),
    drawBuildings(canvas, horizon + unit * 0.12, unit * 0.42, palette.land[1], palette.accent),
    drawBuildings(canvas, horizon + unit * 0.32, unit * 0.26, palette.land[2], palette.sun),
  ].join('');
}

/** A lane between houses, with strings of lights across it. */
function drawStreet(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const [cx, cy] = [w * random.between(0.42, 0.58), horizon];
  const drawWall = (side) =>
    repeat(4, (i) => {
      const wallEdge = side < 0 ? 0 : w;
      const getX = (depth) => wallEdge + (cx - wallEdge) * depth;
      const [from, to] = [0.82 - i * 0.24, 0.82 - (i + 1) * 0.24];
      const getRoofY = (depth) =>
        cy - (h * 0.95 * (1 - depth) + w * 0.05) * (0.62 + 0.08 * ((i * 7 + (side > 0 ? 3 : 0)) % 4));
      const getFloorY = (depth) => cy + (h - cy) * 1.2 * (1 - depth);
      const [x1, x2] = [getX(from), getX(to)];
      // Sills and lintels share the road's vanishing point.
      const drawWindow = (top, bottom) => {
        const [a, b] = [from + (to - from) * 0.3, from + (to - from) * 0.7];
        const getWindowY = (depth, share) => n(cy - h * share * (1 - depth));
        return i < 3 && random.boolean(0.6)
          ? `<path d="M${n(getX(a))} ${getWindowY(a, top)}L${n(getX(b))} ${getWindowY(b, top)}V${getWindowY(b, bottom)}L${n(getX(a))} ${getWindowY(a, bottom)}Z" fill="${palette.accent}" opacity=".85"/>`
          : '';
      };
      return `<path d="M${n(x1)} ${n(getRoofY(from))}L${n(x2)} ${n(getRoofY(to))}V${n(getFloorY(to))}L${n(x1)} ${n(getFloorY(from))}Z" fill="${palette.land[i % 2 ? 1 : 2]}"/>${drawWindow(0.42, 0.28)}${drawWindow(0.2, 0.06)}`;
    });
  const wires = repeat(3, (i) => {
    const y = cy - unit * 0.28 - h * 0.1 * i;
    const halfWidth = w * (0.16 + i * 0.15);
    const bulbs = repeat(7, (k) => {
      const t = (k + 0.5) / 7;
      return drawCircle(
        cx - halfWidth + halfWidth * 2 * t,
        y + Math.sin(t * Math.PI) * unit * 0.055,
        2 + i * 0.8,
        palette.sun,
      );
    });
    return `<path d="M${n(cx - halfWidth)} ${n(y)}Q${n(cx)} ${n(y + unit * 0.11)} ${n(cx + halfWidth)} ${n(y)}" fill="none" stroke="${palette.land[2]}" stroke-width="1.500"/>${bulbs}`;
  });
  return `${drawSun(canvas, { x: cx, y: cy - unit * 0.1, r: unit * 0.13 })}<path d="M${n(cx)} ${n(cy)}L${w * 1.6} ${h * 1.4}H${-w * 0.6}Z" fill="${palette.land[0]}"/>${drawWall(-1)}${drawWall(1)}${wires}`;
}

function drawForest(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const beams = repeat(5, () => {
    const x = random.between(0, w);
    return `<path d="M${n(x)} 0h${n(w * 0.07)}L${n(x + w * 0.4)} ${h}h${n(-w * 0.25)}Z" fill="${palette.sun}" opacity=".1"/>`;
  });
  const drawTrunks = (count, colour, thickness) =>
    repeat(count, () => {
      const [x, t, lean] = [
        random.between(-10, w),
        thickness * random.between(0.6, 1.3),
        random.between(-18, 18),
      ];
      const branch = random.between(0.15, 0.5) * h;
      return `<path d="M${n(x)} ${h}L${n(x + lean)} 0h${n(t * 0.6)}L${n(x + t)} ${h}Z" fill="${colour}"/><path d="M${n(x + t / 2)} ${n(branch + 40)}q${n(lean > 0 ? 30 : -30)} -20 ${n(lean > 0 ? 52 : -52)} -70" fill="none" stroke="${colour}" stroke-width="${n(t * 0.28)}"/>`;
    });
  return `${drawSun(canvas, { y: horizon * 0.62, r: unit * 0.15 })}${drawTrunks(9, palette.land[0], unit * 0.03)}${beams}${drawTrunks(6, palette.land[1], unit * 0.055)}${drawRidge(canvas, horizon + unit * 0.22, unit * 0.06, palette.land[2], 20)}${drawTrunks(2, palette.land[2], unit * 0.1)}`;
}

function drawPalms(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const drawPalm = (x, y, size, colour) => {
    const lean = random.between(-0.35, 0.35) * size;
    const [tx, ty] = [x + lean, y - size];
    const leaves = repeat(8, (i) => {
      const a = (i / 8) * Math.PI * 2 + 0.3;
      const [dx, dy] = [Math.cos(a) * size * 0.42, Math.sin(a) * size * 0.2];
      return `<path d="M${n(tx)} ${n(ty)}q${n(dx * 0.5)} ${n(dy - size * 0.16)} ${n(dx)} ${n(dy + size * 0.14)}q${n(-dx * 0.4)} ${n(-size * 0.12)} ${n(-dx)} ${n(-dy - size * 0.14)}" fill="${colour}"/>`;
    });
    return `<path d="M${n(x)} ${n(y)}Q${n(x + lean * 0.2)} ${n(y - size * 0.6)} ${n(tx)} ${n(ty)}" fill="none" stroke="${colour}" stroke-width="${n(size * 0.045)}"/>${leaves}`;
  };
  return `${drawSun(canvas, { y: horizon - unit * 0.16, r: unit * 0.19 })}${drawRidge(canvas, horizon, unit * 0.07, palette.land[0], 18)}
${repeat(6, (i) => drawPalm(w * (i / 5), horizon + 4, unit * random.between(0.22, 0.36), palette.land[0]))}
<rect y="${n(horizon)}" width="${w}" height="${n(h - horizon)}" fill="${palette.land[1]}"/>
${repeat(12, (i) => drawRect(w * random.between(0.1, 0.7), horizon + 8 + i * 11, w * random.between(0.1, 0.3), 2, palette.sky[2], ' opacity=".5" rx="1"'))}
${drawPalm(w * 0.02, horizon + unit * 0.3, unit * 0.85, palette.land[2])}${drawPalm(w * 0.97, horizon + unit * 0.34, unit * 0.7, palette.land[2])}`;
}

/** A wall with domed kiosks, and a dome or a stepped temple tower in the middle. */
function drawPalace(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const drawDome = (x, y, r, colour) =>
    `<path d="M${n(x - r)} ${n(y)}C${n(x - r * 1.25)} ${n(y - r)} ${n(x - r * 0.3)} ${n(y - r * 1.2)} ${n(x)} ${n(y - r * 1.75)}C${n(x + r * 0.3)} ${n(y - r * 1.2)} ${n(x + r * 1.25)} ${n(y - r)} ${n(x + r)} ${n(y)}Z" fill="${colour}"/>${drawRect(x - 1, y - r * 2.1, 2, r * 0.5, colour)}`;
  const drawKiosk = (x, y, s, colour) =>
    drawDome(x, y - s, s * 0.6, colour) +
    drawRect(x - s * 0.75, y - s, s * 1.5, s * 0.14, colour) +
    repeat(4, (i) => drawRect(x - s * 0.6 + i * s * 0.37, y - s, s * 0.1, s, colour)) +
    drawRect(x - s * 0.8, y - 1, s * 1.6, h, colour);
  const drawTower = (x, y, s, colour) =>
    repeat(
      7,
      (i) =>
        drawRect(x - s * (0.62 - i * 0.07), y - s * 0.32 * (i + 1), s * (1.24 - i * 0.14), s * 0.34, colour) +
        repeat(5, (k) =>
          drawCircle(
            x - s * (0.5 - i * 0.06) + k * s * (0.25 - i * 0.03),
            y - s * 0.32 * (i + 1),
            s * 0.045,
            colour,
          ),
        ),
    ) + drawDome(x, y - s * 2.24, s * 0.16, colour);
  const arches = repeat(6, (i) => {
    const [x, aw] = [w * (0.02 + i * 0.168), w * 0.12];
    const top = horizon + unit * 0.13;
    return `<path d="M${n(x)} ${h}V${n(top + aw * 0.5)}Q${n(x)} ${n(top + aw * 0.15)} ${n(x + aw / 2)} ${n(top)}Q${n(x + aw)} ${n(top + aw * 0.15)} ${n(x + aw)} ${n(top + aw * 0.5)}V${h}Z" fill="${palette.accent}" opacity=".5"/>`;
  });
  const middle = random.boolean(0.4)
    ? drawTower(w / 2, horizon + unit * 0.085, unit * 0.3, palette.land[1])
    : drawDome(w / 2, horizon, unit * 0.17, palette.land[1]) +
      drawRect(w / 2 - unit * 0.22, horizon - 2, unit * 0.44, h, palette.land[1]);
  return `${drawSun(canvas, { x: w / 2, y: horizon - unit * 0.28, r: unit * 0.3 })}${drawKiosk(w * 0.14, horizon - unit * 0.04, unit * 0.1, palette.land[0])}${drawKiosk(w * 0.86, horizon - unit * 0.04, unit * 0.1, palette.land[0])}${middle}
${drawKiosk(w * 0.24, horizon + unit * 0.06, unit * 0.08, palette.land[1])}${drawKiosk(w * 0.76, horizon + unit * 0.06, unit * 0.08, palette.land[1])}
${drawRect(0, horizon + unit * 0.08, w, h, palette.land[2])}${arches}${drawBirds(canvas, palette.land[2])}`;
}

function drawHouse(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const [x, s] = [w * random.between(0.4, 0.6), unit * 0.2];
  const y = horizon + unit * 0.02;
  const drawTree = (tx, size) =>
    `<g fill="none" stroke="${palette.land[2]}" stroke-linecap="round"><path d="M${n(tx)} ${n(y + 40)}C${n(tx + 8)} ${n(y - size * 0.4)} ${n(tx - 12)} ${n(y - size * 0.6)} ${n(tx + 4)} ${n(y - size)}" stroke-width="7"/>
<path d="M${n(tx)} ${n(y - size * 0.45)}q30-20 44-66M${n(tx - 2)} ${n(y - size * 0.6)}q-30-16-46-52M${n(tx + 24)} ${n(y - size * 0.6)}q18 0 34-20M${n(tx - 24)} ${n(y - size * 0.74)}q-16 4-30-8M${n(tx + 2)} ${n(y - size * 0.8)}q14-14 14-40" stroke-width="3"/></g>`;
  return `${drawStars(canvas, 26)}${drawSun(canvas, { x: x + w * 0.1, y: horizon - unit * 0.34, r: unit * 0.21 })}${drawRidge(canvas, horizon + unit * 0.05, unit * 0.14, palette.land[0], 12)}
<path d="M0 ${h}V${n(y + unit * 0.2)}Q${n(x)} ${n(y - unit * 0.12)} ${w} ${n(y + unit * 0.16)}V${h}Z" fill="${palette.land[2]}"/>
<g fill="${palette.land[2]}"><path d="M${n(x - s)} ${n(y + unit * 0.08)}V${n(y - s)}L${n(x - s * 0.4)} ${n(y - s * 1.6)}L${n(x + s * 0.2)} ${n(y - s)}V${n(y - s * 1.2)}L${n(x + s * 0.55)} ${n(y - s * 1.75)}L${n(x + s * 0.9)} ${n(y - s * 1.2)}V${n(y + unit * 0.08)}Z"/></g>
${drawRect(x + s * 0.42, y - s * 0.98, s * 0.24, s * 0.34, palette.accent)}${drawRect(x - s * 0.52, y - s * 0.72, s * 0.2, s * 0.3, palette.accent, ' opacity=".55"')}
${drawTree(w * 0.12, unit * 0.62)}${drawTree(w * 0.9, unit * 0.5)}`;
}

function drawSpace(canvas) {
  const { w, unit, h, horizon, palette, random, id } = canvas;
  const [x, y, r] = [
    w * random.between(0.35, 0.7),
    horizon * random.between(0.42, 0.6),
    unit * random.between(0.24, 0.36),
  ];
  const bands = repeat(
    7,
    (i) =>
      `<path d="M${n(x - r)} ${n(y - r + i * r * 0.3)}q${n(r)} ${n(r * 0.24)} ${n(r * 2)} 0v${n(r * 0.12)}q${n(-r)} ${n(r * 0.24)} ${n(-r * 2)} 0Z" fill="${palette.land[i % 2]}" opacity=".5"/>`,
  );
  const drawRing = (sweepFlag) =>
    `<path d="M${n(x - r * 1.7)} ${n(y)}A${n(r * 1.7)} ${n(r * 0.42)} 0 0 ${sweepFlag} ${n(x + r * 1.7)} ${n(y)}" fill="none" stroke="${palette.accent}" stroke-width="${n(r * 0.07)}" opacity=".9" transform="rotate(-16 ${n(x)} ${n(y)})"/>`;
  return `${drawStars({ ...canvas, horizon: h }, 110)}${drawRing(1)}<clipPath id="${id}pl"><circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}"/></clipPath>${drawCircle(x, y, r, palette.sun)}<g clip-path="url(#${id}pl)">${bands}${drawCircle(x + r * 0.45, y + r * 0.2, r * 1.15, palette.land[2], ' opacity=".55"')}</g>${drawRing(0)}
<path d="M0 ${h}V${n(horizon + unit * 0.18)}Q${n(w / 2)} ${n(horizon - unit * 0.06)} ${w} ${n(horizon + unit * 0.18)}V${h}Z" fill="${palette.land[2]}"/>`;
}

function drawStadium(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const top = Math.max(unit * 0.1, horizon - unit * 0.66);
  // Keep the masts out of the corners of wide pictures, where the app shows ratings and the clock.
  const edge = w * (w > h ? 0.22 : 0.1);
  const drawMast = (x, side) =>
    `<path d="M${n(x)} ${n(horizon + 20)}L${n(x + side * 12)} ${n(top)}" stroke="${palette.land[2]}" stroke-width="5"/><g transform="translate(${n(x + side * 12)} ${n(top)}) scale(${n(unit / 400)})">${repeat(12, (i) => drawCircle((i % 4) * 11 - 16, Math.floor(i / 4) * 11 - 12, 4.4, '#fff'))}</g><path d="M${n(x + side * 12)} ${n(top)}L${n(x + side * w * 0.25)} ${h}L${n(x + side * w * 0.95)} ${h}Z" fill="${palette.sun}" opacity=".14"/>`;
  const crowd = repeat(240, (i) =>
    drawCircle(
      (i % 40) * (w / 39),
      horizon - 44 + Math.floor(i / 40) * 8 + Math.abs((i % 40) - 20) * -0.7,
      2.4,
      random.pick([palette.accent, palette.sun, palette.sky[1], palette.land[0]]),
      ' opacity=".8"',
    ),
  );
  const pitch = repeat(8, (i) => {
    const [a, b] = [i / 8, (i + 0.5) / 8];
    return `<path d="M${n(w * (0.2 + a * 0.6))} ${n(horizon)}L${n(w * (0.2 + b * 0.6))} ${n(horizon)}L${n(w * (-0.9 + b * 2.8))} ${h}H${n(w * (-0.9 + a * 2.8))}Z" fill="#fff" opacity=".07"/>`;
  });
  return `<path d="M0 ${n(horizon + 10)}V${n(horizon - unit * 0.17)}Q${n(w / 2)} ${n(horizon - unit * 0.06)} ${w} ${n(horizon - unit * 0.17)}V${n(horizon + 10)}Z" fill="${palette.land[2]}"/>${crowd}
<rect y="${n(horizon)}" width="${w}" height="${n(h - horizon)}" fill="#1D7A46"/>${pitch}<ellipse cx="${w / 2}" cy="${n(horizon + unit * 0.36)}" rx="${n(w * 0.4)}" ry="${n(unit * 0.11)}" fill="none" stroke="#fff" stroke-width="3" opacity=".7"/>${drawMast(edge, 1)}${drawMast(w - edge, -1)}`;
}

function drawSunburst(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const [x, y] = [w / 2, horizon * 0.8];
  const radius = Math.hypot(w, h);
  const rays = repeat(14, (i) => {
    const a = (i / 14) * Math.PI * 2 + 0.1;
    const getPoint = (angle) => `${n(x + Math.cos(angle) * radius)} ${n(y + Math.sin(angle) * radius)}`;
    return `<path d="M${n(x)} ${n(y)}L${getPoint(a)}L${getPoint(a + 0.22)}Z" fill="${palette.sun}" opacity=".32"/>`;
  });
  const dots = repeat(90, (i) => {
    const [column, row] = [i % 15, Math.floor(i / 15)];
    return drawCircle(
      (column + (row % 2) / 2) * (w / 14),
      h - row * unit * 0.042,
      unit * (0.0175 - row * 0.0028),
      palette.land[random.boolean(0.5) ? 0 : 1],
      ' opacity=".75"',
    );
  });
  return `${rays}${drawCircle(x, y, unit * 0.33, palette.land[0])}${drawCircle(x, y, unit * 0.29, palette.sun)}${dots}`;
}

function drawRangoli(canvas) {
  const { w, unit, horizon, palette, random } = canvas;
  const [x, y] = [w / 2, horizon * 0.72];
  const petalCount = random.pick([8, 10, 12, 16]);
  const colours = [palette.accent, palette.sun, palette.land[0], palette.sky[2]];
  const drawLayer = (index) => {
    const r = unit * (0.62 - index * 0.1);
    const p = r * 0.5;
    return repeat(
      petalCount,
      (i) =>
        `<path transform="translate(${n(x)} ${n(y)}) rotate(${n((360 / petalCount) * (i + (index % 2) / 2))})" d="M0 ${n(-r * 0.4)}C${n(p * 0.5)} ${n(-r * 0.65)} ${n(p * 0.3)} ${n(-r * 0.9)} 0 ${n(-r)}C${n(-p * 0.3)} ${n(-r * 0.9)} ${n(-p * 0.5)} ${n(-r * 0.65)} 0 ${n(-r * 0.4)}Z" fill="${colours[index % 4]}" opacity=".88"/>`,
    );
  };
  return `${repeat(5, drawLayer)}${drawCircle(x, y, unit * 0.1, palette.land[2])}${drawCircle(x, y, unit * 0.065, palette.accent)}`;
}

function drawRoofs(canvas) {
  const { w, unit, horizon, palette, random } = canvas;
  const drawKite = (x, y, s) => {
    const colour = random.pick(['#E8364F', '#1FA3A3', '#7B4BC4']);
    return `<g transform="translate(${n(x)} ${n(y)}) rotate(${random.integer(-30, 30)})"><path d="M0 ${-s}L${n(s * 0.8)} 0 0 ${s} ${n(-s * 0.8)} 0Z" fill="${colour}"/><path d="M0 ${-s}V${s}M${n(-s * 0.8)} 0Q0 ${n(-s * 0.5)} ${n(s * 0.8)} 0" stroke="${palette.land[2]}" fill="none" stroke-width="1.400"/><path d="M0 ${s}q8 ${s} -4 ${s * 2}t6 ${s * 1.6}" stroke="${colour}" fill="none" stroke-width="2"/></g>`;
  };
  return `${drawSun(canvas)}${repeat(9, () => drawKite(random.between(w * 0.06, w * 0.94), random.between(horizon * 0.08, horizon * 0.72), random.between(unit * 0.035, unit * 0.1)))}
${drawBuildings(canvas, horizon + unit * 0.1, unit * 0.26, palette.land[0])}${drawBuildings(canvas, horizon + unit * 0.28, unit * 0.24, palette.land[2], palette.accent)}`;
}

function drawRails(canvas) {
  const { w, unit, h, horizon, palette, hasRailway = true } = canvas;
  const x = w / 2;
  const getPoint = (t, spread) => [x + w * spread * t, horizon + (h - horizon) * t];
  const sleepers = repeat(13, (i) => {
    const t = ((i + 1) / 13) ** 2;
    const [lx, y] = getPoint(t, -0.42);
    return drawRect(lx, y, w * 0.84 * t, 12 * t + 1, palette.land[2], ' opacity=".8"');
  });
  const drawRail = (side) =>
    `<path d="M${n(x)} ${n(horizon)}L${n(x + side * w * 0.3)} ${h}h${n(w * 0.03)}Z" fill="${palette.sun}"/>`;
  const s = unit * 0.08;
  const train = `<g transform="translate(${n(x)} ${n(horizon + 8)})"><path d="M${n(-s)} 0V${n(-s * 1.7)}Q0 ${n(-s * 2.5)} ${n(s)} ${n(-s * 1.7)}V0Z" fill="${palette.land[2]}"/>${drawRect(-s * 0.75, -s * 1.6, s * 0.65, s * 0.5, palette.accent)}${drawRect(s * 0.1, -s * 1.6, s * 0.65, s * 0.5, palette.accent)}${drawCircle(0, -s * 0.62, s * 0.24, '#fff')}</g>`;
  return `${drawSun(canvas, { x, y: horizon - unit * 0.2, r: unit * 0.22 })}${drawRidge(canvas, horizon, unit * 0.2, palette.land[0], 12)}<rect y="${n(horizon)}" width="${w}" height="${n(h - horizon)}" fill="${palette.land[1]}"/>${hasRailway ? sleepers + drawRail(-1) + drawRail(1) + train : ''}`;
}

function drawStage(canvas) {
  const { w, unit, h, horizon, palette } = canvas;
  const curtain = repeat(6, (i) => {
    const x = w - (i + 1) * unit * 0.045;
    return `<path d="M${n(x)} 0h${n(unit * 0.046)}q7 ${n(h * 0.5)} -4 ${n(horizon + unit * 0.2)}h${n(-unit * 0.046)}Z" fill="${palette.land[i % 2 ? 1 : 0]}"/>`;
  });
  const bulbs = repeat(11, (i) => drawCircle(w * (0.02 + i * 0.096), 14, 6, palette.sun));
  return `<rect width="${w}" height="${h}" fill="${palette.land[2]}"/><path d="M${w / 2 - 14} 0h28L${w * 0.98} ${h}H${w * 0.02}Z" fill="${palette.sun}" opacity=".28"/><path d="M${w / 2 - 8} 0h16L${w * 0.8} ${h}H${w * 0.2}Z" fill="${palette.sun}" opacity=".3"/>
<ellipse cx="${w / 2}" cy="${n(horizon + unit * 0.2)}" rx="${n(w * 0.46)}" ry="${n(unit * 0.1)}" fill="${palette.sun}" opacity=".6"/>${curtain}<g transform="translate(${w} 0) scale(-1 1)">${curtain}</g><rect width="${w}" height="28" fill="${palette.land[1]}"/>${bulbs}`;
}

function drawFields(canvas) {
  const { w, unit, h, horizon, palette, random } = canvas;
  const rows = repeat(15, (i) => {
    const x = -0.9 + i * 0.2;
    return `<path d="M${w / 2} ${n(horizon)}L${n(w * x)} ${h}h${n(w * 0.1)}Z" fill="${palette.accent}" opacity=".85"/>`;
  });
  const flowers = repeat(70, () => {
    const t = random.between(0.05, 1) ** 1.4;
    return drawCircle(
      random.between(0, w),
      horizon + (h - horizon) * t,
      1 + t * 4.5,
      random.pick([palette.sun, palette.accent]),
    );
  });
  return `${drawSun(canvas)}${drawRidge(canvas, horizon, unit * 0.1, palette.land[0], 14)}<rect y="${n(horizon)}" width="${w}" height="${n(h - horizon)}" fill="${palette.land[1]}"/>${rows}${flowers}${drawBirds(canvas, palette.land[2])}`;
}

export const SCENES = {
  mountains: drawMountains,
  dunes: drawDunes,
  sea: drawSea,
  city: drawCity,
  street: drawStreet,
  forest: drawForest,
  palms: drawPalms,
  palace: drawPalace,
  house: drawHouse,
  space: drawSpace,
  stadium: drawStadium,
  sunburst: drawSunburst,
  rangoli: drawRangoli,
  roofs: drawRoofs,
  rails: drawRails,
  stage: drawStage,
  fields: drawFields,
};

export const drawRain = ({ w, h, random }) =>
  `<path d="${repeat(70, () => `M${n(random.between(0, w))} ${n(random.between(0, h))}l-5 ${n(random.between(14, 34))}`)}" stroke="#fff" stroke-width="1" opacity=".32"/>`;
