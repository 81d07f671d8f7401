/*
 * Gives the caveat that goes with a stored calculation. English uses the sentence saved with the
 * result. Arabic is composed from the result's fields by the function for its kind, and falls back
 * to the saved sentence when that yields nothing. The trench sentence also reads the recorded
 * limits, so it names the company's figure where that one governed.
 */
import { isArabic } from '@/core/translations'
import { companyLimitsOf } from './companyLimits'
import { answerFor, type ByKind, type StoredCalculation } from './storedResult'
import { plain, type Translate } from './words'

/**
 * A kind that is not named here shows its stored text in Arabic too.
 */
type KindWithCaveat = 'protectiveSystem' | 'gfciCompliance' | 'storageCompatibility'

/**
 * Closes both sentences for a trench below the limit: a competent person may still require
 * protection, and the result does not overrule that.
 */
const COMPETENT_PERSON = 'وقد يشترط شخص مختص نظام حماية بحسب ظروف الموقع، وهذه النتيجة لا تلغي تقديره.'

const ARABIC_CAVEATS: ByKind<KindWithCaveat, Translate, string> = {
  protectiveSystem: ({ madeEntirelyInStableRock, requirement, governingLimits }) => {
    // Tested before the depth, because the exemption holds however deep the trench is: 8 m in
    // stable rock ends here.
    if (madeEntirelyInStableRock) {
      return 'الحفر كله في صخر مستقر - لا يسري شرط نظام الحماية (\u200E1926.652(a)(1)(ii)). يجب أن يؤكد شخص مختص هذا التصنيف، فالحاسبة لا تفترضه.'
    }
    if (requirement === 'REQUIRED_ENGINEER_DESIGN') {
      return 'من 6.1 م (20 قدمًا) فأكثر: يجب أن يصمم نظام الحماية مهندس مسجل، أو أن يستند إلى جداول اعتمدها (\u200E1926.652(b)/(c)). هذه الحاسبة لا تجري ذلك التصميم.'
    }
    if (requirement === 'REQUIRED_STANDARD_DESIGN') {
      return 'يلزم نظام حماية: ميل أو تدريج أو تدعيم أو صندوق خندق (\u200E1926.652(a)).'
    }
    // Only a depth below the governing limit gets this far. With a company limit of 1.2 m the
    // sentence names 1.2, otherwise 1.5.
    const own = companyLimitsOf(governingLimits).find(({ key }) => key === 'protectiveSystemDepthM')
    return own
      ? `دون الحد الحاكم ${plain(own.effective)} م (سياسة أشد من حد OSHA البالغ 1.5 م). ${COMPETENT_PERSON}`
      : `دون حد 1.5 م (5 أقدام). ${COMPETENT_PERSON}`
  },

  gfciCompliance: ({ ruleApplies, compliant }, _, { hasGfciProtection }) => {
    // Comes before the verdict, so that a 240 V receptacle is called neither compliant nor
    // non-compliant.
    if (!ruleApplies) {
      return 'البند \u200E1926.404(b)(1)(ii) خاص بمقابس 120 فولت أحادية الطور 15/20 أمبير خارج التمديدات الدائمة للمبنى، وهذا المقبس ليس منها (وتبقى ضوابط السلامة الكهربائية الأخرى سارية).'
    }
    if (!compliant) {
      return 'غير مطابق: يحتاج هذا المقبس إلى حماية GFCI، أو إلى برنامج موثق لفحص موصلات التأريض يشمله.'
    }
    // With both protections in place, the GFCI sentence is the one given.
    return hasGfciProtection
      ? 'مطابق: توجد حماية GFCI على هذا المقبس.'
      : 'مطابق: يشمله برنامج موثق لفحص موصلات التأريض بدلًا من حماية GFCI.'
  },

  storageCompatibility: ({ compatible }, t, { storageHazardClassA: a, storageHazardClassB: b }) => {
    // The empty text makes `caveatText` fall back to the stored sentence.
    if (!a || !b) return ''
    // Must precede the general sentences, which would otherwise name the same class twice.
    if (a === b) {
      return 'فئة الخطورة نفسها - لا تسري قاعدة فصل (راجع مع ذلك صحيفة بيانات السلامة لكل مادة).'
    }
    const classes = `${t(`tasks:hazardClass.${a}`)} مع ${t(`tasks:hazardClass.${b}`)}`
    return compatible
      ? `${classes}: ليست من الفئات المعروف عدم توافقها، لكن هذا فحص على مستوى فئة الخطورة فقط - راجع دائمًا صحيفة بيانات السلامة لكل مادة قبل تخزينها معًا.`
      : `${classes}: يجب الفصل بينها في التخزين بحسب جدول الفصل المنشور الذي تطبقه هذه الحاسبة.`
  },
}

/** What a calculator says of its own result. It is stored in English; Arabic is told from the result's fields. */
export function caveatText(calculation: StoredCalculation, t: Translate, language: string) {
  // `notes` wins over `reason`. Without either as text the answer is empty in Arabic as well,
  // since this check comes first.
  const stored = calculation.outputs?.notes ?? calculation.outputs?.reason
  if (typeof stored !== 'string') return ''
  // `||` and not `??`, so that an empty Arabic sentence also gives way to the stored one.
  return (isArabic(language) && answerFor(ARABIC_CAVEATS, calculation, t)) || stored
}
