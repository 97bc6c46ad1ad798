import { findArticle } from '../catalogue/editorial.mjs';
import { people } from '../catalogue/people.mjs';
import { createRandom } from '../catalogue/random.mjs';
import { isReleased, titles, findTitle } from '../catalogue/titles.mjs';
import { escapeHtml, renderPage } from './webPage.mjs';

const ANSWER_COUNT = 3;
const POPULAR_TITLES = titles.slice(0, 80).filter(isReleased);
const hasActor = (person) => (title) => title.casts.some(({ cast }) => cast.name === person.name);

function createQuestion(random, { text, correctAnswer, possibleAnswers, imageUrl }) {
  const wrongAnswers = random.sample(
    possibleAnswers.filter((other) => other !== correctAnswer),
    ANSWER_COUNT - 1,
  );
  return {
    text,
    imageUrl,
    correctAnswer,
    answers: random.sample([correctAnswer, ...wrongAnswers], ANSWER_COUNT),
  };
}
const getNames = (list) => list.map(({ name }) => name);

/** Functions that create the questions of a quiz, keyed by a word in its headline. */
const QUESTION_CREATORS = {
  stills: (random) =>
    random.sample(POPULAR_TITLES, 10).map((title) =>
      createQuestion(random, {
        text: 'What is this from?',
        correctAnswer: title.name,
        possibleAnswers: getNames(POPULAR_TITLES),
        imageUrl: title.backdrops[0].url,
      }),
    ),
  plot: (random) =>
    random.sample(POPULAR_TITLES, 8).map((title) =>
      createQuestion(random, {
        text: title.short_synopsis,
        correctAnswer: title.name,
        possibleAnswers: getNames(POPULAR_TITLES),
      }),
    ),
  whom: (random, { title }) =>
    title.casts.map(({ cast, character_name }) =>
      createQuestion(random, {
        text: `Who plays ${character_name}?`,
        correctAnswer: cast.name,
        possibleAnswers: getNames(title.casts.map((role) => role.cast)),
      }),
    ),
  fans: (random, { person }) => {
    const wrongAnswers = getNames(POPULAR_TITLES.filter((title) => !hasActor(person)(title)));
    return random.sample(titles.filter(hasActor(person)), 8).map((title) =>
      createQuestion(random, {
        text: `Where have you seen ${person.name}?`,
        correctAnswer: title.name,
        possibleAnswers: wrongAnswers,
      }),
    );
  },
  first: (random) =>
    Array.from({ length: 8 }, () => {
      const [oldestTitle, ...newerTitles] = random
        .sample(POPULAR_TITLES, ANSWER_COUNT)
        .sort((a, b) => a.release_date.localeCompare(b.release_date));
      return createQuestion(random, {
        text: 'Which came first?',
        correctAnswer: oldestTitle.name,
        possibleAnswers: getNames(newerTitles),
      });
    }),
};

export function renderQuizPage(key) {
  const quiz = findArticle(key);
  // The banner on Home links to "quiz/ten-stills", which isn't the key of an article.
  const headline = quiz?.headline ?? 'Ten stills, ten seconds';
  const subject = {
    title: findTitle(quiz?.movies[0]._id),
    person: people.find(({ name }) => headline.includes(name)),
  };
  const keyword = Object.keys(QUESTION_CREATORS).find((word) => headline.includes(word));
  const questions = QUESTION_CREATORS[keyword](createRandom(`quiz ${headline}`), subject);
  return renderPage(
    headline,
    `<h1>${escapeHtml(headline)}</h1><section id="quiz" aria-live="polite"></section>
<script>const questions = ${JSON.stringify(questions).replaceAll('<', '\\u003c')};(${playQuiz})();</script>`,
  );
}

/** Runs in the browser, so it can't use anything from this module. */
/* global document, questions */
function playQuiz() {
  const SECONDS_PER_QUESTION = 10;
  const container = document.getElementById('quiz');
  const addElement = (tag, properties) =>
    container.appendChild(Object.assign(document.createElement(tag), properties));
  let timer;

  function showQuestion(index = 0, score = 0) {
    container.replaceChildren();
    const { text, imageUrl, answers, correctAnswer } = questions[index] ?? {};
    if (!answers) {
      addElement('h2', { textContent: `${score} of ${questions.length}` });
      addElement('p', {
        textContent:
          score > questions.length / 2 ? 'You really know your stuff!' : 'There’s a lot left to watch.',
      });
      return addElement('button', { textContent: 'Play again', onclick: () => showQuestion() });
    }
    const status = addElement('small', {});
    if (imageUrl) addElement('img', { src: imageUrl, alt: '' });
    addElement('h2', { textContent: text });
    const showResult = (chosenAnswer) => {
      clearInterval(timer);
      for (const button of container.querySelectorAll('button')) {
        button.disabled = true;
        if (button.textContent === correctAnswer) button.style.background = '#1c8a4b';
        else if (button.textContent === chosenAnswer) button.style.background = '#a3283f';
      }
      setTimeout(() => showQuestion(index + 1, score + (chosenAnswer === correctAnswer ? 1 : 0)), 1200);
    };
    for (const answer of answers)
      addElement('button', { textContent: answer, onclick: () => showResult(answer) });

    let secondsLeft = SECONDS_PER_QUESTION;
    const showStatus = () =>
      (status.textContent = `${index + 1} of ${questions.length} · ${secondsLeft} seconds`);
    showStatus();
    timer = setInterval(() => {
      secondsLeft -= 1;
      showStatus();
      if (secondsLeft === 0) showResult();
    }, 1000);
  }
  showQuestion();
}
