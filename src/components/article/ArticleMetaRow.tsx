import { memo } from 'react';
import { CONTENT } from '@/constants/contentTypes';
import { moderateScale } from '@/theme/scale';
import { PublisherLanguageLine } from './PublisherLanguageLine';

const UNLABELLED: string[] = [CONTENT.NEWS, CONTENT.LISTICLES];

function kindLabel(newsType: string): string {
  if (UNLABELLED.includes(newsType)) return '';
  const kind = newsType === CONTENT.INTERVIEWS ? CONTENT.INTERVIEW : newsType;
  return kind.replace(/\b[a-z]/g, (letter) => letter.toUpperCase());
}

type ArticleMetaRowProps = { publisher: string; newsType: string };

export const ArticleMetaRow = memo(function ArticleMetaRow({ publisher, newsType }: ArticleMetaRowProps) {
  return <PublisherLanguageLine label={kindLabel(newsType)} publisher={publisher} style={TOP_SPACE} />;
});

const TOP_SPACE = { marginTop: moderateScale(6) };
