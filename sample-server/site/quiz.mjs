import { articleWithKey } from '../catalogue/editorial.mjs';
import { people } from '../catalogue/people.mjs';
import { chanceFor } from '../catalogue/random.mjs';
import { isOut, titles, titleWithKey } from '../catalogue/titles.mjs';
import { plain, webPage } from './webPage.mjs';

const ANSWERS = 3;
/** Quizzes only ask about well-known titles. */
const KNOWN = titles.slice(0, 80).filter(isOut);
const isIn = (person) => (title) => title.casts.some(({ cast }) => cast.name === person.name);

/** Returns a question with the right answer shuffled among wrong ones. */
function question(chance, text, right, others, picture) {
  const wrong = chance.some(
    others.filter((other) => other !== right),
    ANSWERS - 1,
  );
  return { text, picture, right, answers: chance.some([right, ...wrong], ANSWERS) };
}
const names = (list) => list.map(({ name }) => name);

/** The questions of each quiz, keyed by a word in its headline. */
const ROUNDS = {
  stills: (chance) =>
    chance
      .some(KNOWN, 10)
      .map((title) =>
        question(chance, 'What is this from?', title.name, names(KNOWN), title.backdrops[0].url),
      ),
  plot: (chance) =>
    chance.some(KNOWN, 8).map((title) => question(chance, title.short_synopsis, title.name, names(KNOWN))),
  whom: (chance, { title }) =>
    title.casts.map(({ cast, character_name }) =>
      question(chance, `Who plays ${character_name}?`, cast.name, names(title.casts.map((one) => one.cast))),
    ),
  fans: (chance, { person }) => {
    const others = names(KNOWN.filter((title) => !isIn(person)(title)));
    return chance
      .some(titles.filter(isIn(person)), 8)
      .map((title) => question(chance, `Where have you seen ${person.name}?`, title.name, others));
  },
  first: (chance) =>
    Array.from({ length: 8 }, () => {
      const [older, ...younger] = chance
        .some(KNOWN, ANSWERS)
        .sort((a, b) => a.release_date.localeCompare(b.release_date));
      return question(chance, 'Which came first?', older.name, names(younger));
    }),
};

export function quizPage(key) {
  const quiz = articleWithKey(key);
  const headline = quiz?.headline ?? 'Ten stills, ten seconds';
  const about = {
    title: titleWithKey(quiz?.movies[0]._id),
    person: people.find(({ name }) => headline.includes(name)),
  };
  const round = Object.keys(ROUNDS).find((word) => headline.includes(word));
  const questions = ROUNDS[round](chanceFor(`quiz ${headline}`), about);
  return webPage(
    headline,
    `<h1>${plain(headline)}</h1><section id="quiz" aria-live="polite"></section>
<script>const questions = ${JSON.stringify(questions).replaceAll('<', '\\u003c')};(${play})();</script>`,
  );
}

/** Runs in the browser. */
/* global document, questions */
function play() {
  const SECONDS = 10;
  const stage = document.getElementById('quiz');
  const add = (tag, facts) => stage.appendChild(Object.assign(document.createElement(tag), facts));
  let clock;

  function ask(place, score) {
    stage.replaceChildren();
    const { text, picture, answers, right } = questions[place] ?? {};
    if (!answers) {
      add('h2', { textContent: `${score} of ${questions.length}` });
      add('p', {
        textContent:
          score > questions.length / 2 ? 'You really know your stuff!' : 'There is a lot left to watch.',
      });
      return add('button', { textContent: 'Play again', onclick: () => ask(0, 0) });
    }
    const left = add('small', {});
    if (picture) add('img', { src: picture, alt: '' });
    add('h2', { textContent: text });
    const choose = (answer) => {
      clearInterval(clock);
      for (const key of stage.querySelectorAll('button')) {
        key.disabled = true;
        if (key.textContent === right) key.style.background = '#1c8a4b';
        else if (key.textContent === answer) key.style.background = '#a3283f';
      }
      setTimeout(() => ask(place + 1, score + (answer === right ? 1 : 0)), 1200);
    };
    for (const answer of answers) add('button', { textContent: answer, onclick: () => choose(answer) });

    let seconds = SECONDS;
    const tell = () => (left.textContent = `${place + 1} of ${questions.length} · ${seconds} seconds`);
    tell();
    clock = setInterval(() => {
      seconds -= 1;
      tell();
      if (seconds === 0) choose();
    }, 1000);
  }
  ask(0, 0);
}
