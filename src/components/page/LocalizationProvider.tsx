import { createContext, useContext, useEffect, useMemo, useState, type ReactNode } from 'react';
import { TRANSLATIONS, type AppLanguage, type TranslationKey } from '@/constants/translations';
import { preferredLanguages } from '@/platform/preferredLanguages';
import { storage } from '@/platform/storage';
import { logIfBug } from '@/utils/caughtErrors';

type Localization = {
  translate(key: TranslationKey): string;
  setAppLanguage(language: AppLanguage): void;
};

const LANGUAGE_KEY = 'appLanguage';

const isAppLanguage = (tag: string): tag is AppLanguage => Object.hasOwn(TRANSLATIONS, tag);

/** Falls back to English for missing translations. */
const createTranslator =
  (language: AppLanguage) =>
  (key: TranslationKey): string =>
    TRANSLATIONS[language][key] ?? TRANSLATIONS.en[key];

const LocalizationContext = createContext<Localization>({
  translate: createTranslator('en'),
  setAppLanguage: () => {},
});

export const useLocalization = () => useContext(LocalizationContext);

export function LocalizationProvider({ children }: { children: ReactNode }) {
  const [language, setLanguage] = useState<AppLanguage>('en');

  const localization = useMemo<Localization>(
    () => ({
      translate: createTranslator(language),
      setAppLanguage: (newLanguage) => {
        setLanguage(newLanguage);
        void storage.set(LANGUAGE_KEY, newLanguage).catch(logIfBug);
      },
    }),
    [language],
  );

  // On the first launch, choose the first of the phone's languages that the app supports. Later launches start in
  // English, because the saved language only shows that this choice has been made.
  useEffect(() => {
    const chooseLanguage = async () => {
      if (await storage.get(LANGUAGE_KEY)) return;
      const match = preferredLanguages()
        .map((tag) => tag.split('-')[0])
        .find(isAppLanguage);
      if (match) setLanguage(match);
      await storage.set(LANGUAGE_KEY, match ?? 'en');
    };
    void chooseLanguage().catch(logIfBug);
  }, []);

  return <LocalizationContext value={localization}>{children}</LocalizationContext>;
}
