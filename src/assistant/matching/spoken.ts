import { assistantTokens } from './words'

/** Words that only ask: they say nothing of what the question is about. */
const ASKING = `مين امتي متي فين اين كام كم ليه لماذا لازم يلزم ينفع يجوز محتاج عندي عندنا فيه مش عشان علشان بعد قبل بين احنا اعمل اعرف بيقعد لسه ابعت
  who when why where must has have had should need needs much many long get it be we our there if now from between`

/** What people say on site, and the word for it in the texts. */
const SAID_AS: Record<string, string> = {
  باسورد: 'مرور',
  نت: 'شبكه',
  النت: 'شبكه',
  دلوقتي: 'الان',
  هوا: 'رياح',
  حراره: 'حر',
  امد: 'اجدد',
  امدد: 'اجدد',
  تمديد: 'اجدد',
  اطلع: 'طلب',
  استخرج: 'طلب',
  اخد: 'طلب',
  اقفل: 'يغلق',
  نقفل: 'يغلق',
  يقفل: 'يغلق',
  ابلغ: 'بلاغ',
  اوقف: 'ايقاف',
  نوقف: 'ايقاف',
  لابس: 'مهمات',
  يلبس: 'مهمات',
  سخن: 'ساخنه',
  الحم: 'لحام',
  نلحم: 'لحام',
  يلحم: 'لحام',
  خلصان: 'انتهت',
  خلصت: 'انتهت',
  ورقه: 'اوراقه',
  مخالفه: 'ملاحظه',
  يمضي: 'يوقع',
  امضي: 'يوقع',
  كارنيه: 'بطاقه',
  كارت: 'ملصق',
  بنزين: 'سوائل',
  سولار: 'سوائل',
  petrol: 'flammable',
  gasoline: 'flammable',
  signal: 'network',
  internet: 'network',
  wifi: 'network',
  windy: 'wind',
  extend: 'renew',
  refuse: 'stop',
  machine: 'equipment',
  machines: 'equipment',
  temperature: 'heat',
  hot: 'heat',
}

const POWER_LINE =
  /[\d٠-٩]+ ?(kv\b|كيلو ?فولت(?! ?[اأ]مبير))( line| cable)?|high.voltage( line| cable)?|(سلك|سلوك|خط|خطوط|كابل|كابلات) (ال)?ضغط (ال)?عالي/gi

/** People name a power line by its voltage. */
const withPowerLine = (question: string) =>
  question.replace(POWER_LINE, /[ء-ي]/.test(question) ? 'خط كهرباء' : 'power line')

/** "Employee" has no other word where it is not added: "a new employee feels ill" may call for help. */
const ADD_EMPLOYEE = /\badd (an? )?(new )?employees?[?!.\s]*$|[أا]ضيف موظف\S*( جديد\S*)?\s*$/i

/** Whoever adds an employee invites somebody. */
const withInvitation = (question: string) =>
  question.replace(ADD_EMPLOYEE, /[ء-ي]/.test(question) ? 'يدعو الأشخاص' : 'invite people')

/** At what wind to stop work at height is another question. */
const STOP_WORK = /\bstop (the )?work[?!.\s]*$|(?<![ء-ي])[أان]وقف (الشغل|العمل)( [إا]زاي)?[؟?!.\s]*$/i

/** Work is stopped on its permit. */
const withPermit = (question: string) =>
  question.replace(STOP_WORK, /[ء-ي]/.test(question) ? 'إيقاف التصريح' : 'stop a permit')

const ASKING_WORDS = new Set(assistantTokens(ASKING))

/** What a question is about, in the words of the texts. */
export function subjectOf(question: string) {
  const words = assistantTokens(withPermit(withInvitation(withPowerLine(question)))).map(
    (word) => SAID_AS[word] ?? word,
  )
  const subject = words.filter((word) => !ASKING_WORDS.has(word))
  return subject.length > 0 ? subject : words
}
