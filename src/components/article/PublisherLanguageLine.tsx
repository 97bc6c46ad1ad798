import { PublisherLine } from './PublisherLine';

type PublisherLanguageLineProps = { publisher?: string; language?: string };

export const PublisherLanguageLine = ({ publisher, language }: PublisherLanguageLineProps) => (
  <PublisherLine label={language} publisher={publisher} />
);
