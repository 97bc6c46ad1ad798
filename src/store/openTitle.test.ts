import { expect, test } from 'vitest';
import { movieDetailsSuccess } from './actions/titles';
import { putDetailTitle, unwrapDetailTitle } from './openTitle';
import { store } from './store';

const openTitle = () => unwrapDetailTitle(store.getState().movieOrShowDetails.movieOrShowDetail);

test('the open title is found however it came into the store', () => {
  const title = { _id: 'a', name: 'Kadal' };
  store.dispatch(movieDetailsSuccess({ data: { movies: [title] } } as never));
  expect(openTitle()).toEqual(title);
  store.dispatch(movieDetailsSuccess({ data: { data: { data: title } } } as never));
  expect(openTitle()).toEqual(title);

  for (const content_type of ['movie', 'show', 'sport']) {
    putDetailTitle({ ...title, content_type });
    expect(openTitle()).toEqual({ ...title, content_type });
  }
});
