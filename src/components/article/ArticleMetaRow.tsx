import { memo } from 'react';
import { CONTENT } from '@/constants/contentTypes';
import { moderateScale } from '@/theme/scale';
import { PublisherLanguageLine } from './PublisherLanguageLine';

const KINDS_WITHOUT_LABEL: string[] = [CONTENT.NEWS, CONTENT.LISTICLES];

function getKindLabel(newsType: string): string {
  if (KINDS_WITHOUT_LABEL.includes(newsType)) return '';
  const kind = newsType === CONTENT.INTERVIEWS ? CONTENT.INTERVIEW : newsType;
  return kind.replace(/\b[a-z]/g, (letter) => letter.toUpperCase());
}

type ArticleMetaRowProps = { publisher: string; newsType: string };

export const ArticleMetaRow = memo(function ArticleMetaRow({ publisher, newsType }: ArticleMetaRowProps) {
  return <PublisherLanguageLine label={getKindLabel(newsType)} publisher={publisher} style={TOP_MARGIN} />;
});

const TOP_MARGIN = { marginTop: moderateScale(6) };
